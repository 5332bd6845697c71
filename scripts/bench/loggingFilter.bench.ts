import { filterSensitiveProperties } from '#src/services/zeqd/filterSensitiveProperties';
import { compare, time } from './compare';
import { measure } from './measure';

const rounds = 50;

measure('Log of the daemon calls', async () => {
  const page = makePage(1000);
  const ratio = await compare(
    rounds,
    () => time(() => filterSensitiveProperties(page)),
    () => time(() => JSON.stringify(page)),
  );
  return [
    { what: 'filtering 1,000 resources, against writing them as JSON', value: ratio, unit: '×', atMost: 1.5 },
  ];
});

/** A page of resources as the daemon returns it. All are databases, which have the most fields. */
function makePage(count: number) {
  const resources = Array.from({ length: count }, (_, index) => ({
    requiresRequest: false,
    resource: {
      oneofKind: 'database',
      database: {
        uri: `/clusters/harbor/dbs/orders-${index}`,
        name: `orders-${index}`,
        desc: 'Orders of the web shop',
        protocol: 'postgres',
        type: 'rds',
        hostname: 'orders.internal',
        addr: 'orders.internal:5432',
        labels: ['env', 'region', 'team', 'tier', 'owner'].map((label) => ({ name: label, value: 'one' })),
        targetHealth: { status: 'healthy', error: '', message: '' },
        gcpProjectId: '',
        autoUserProvisioning: { databaseRoles: ['reader', 'writer'] },
        databaseUsers: ['alice', 'reader'],
        wildcardUserAllowed: false,
      },
    },
  }));
  return { resources, nextKey: 'next' };
}
