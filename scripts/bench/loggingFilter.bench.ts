import { filterSensitiveProperties } from '#src/services/zeqd/filterSensitiveProperties';
import { measure } from './measure';
import { median } from './median';

const rounds = 50;

measure('Log of the daemon calls', async () => {
  const page = makePage(1000);
  const times = [];
  for (let round = 0; round < rounds; round++) {
    const start = performance.now();
    filterSensitiveProperties(page);
    times.push(performance.now() - start);
  }
  return [{ what: 'filtering a page of 1,000 resources', value: median(times), unit: 'ms', atMost: 5 }];
});

/** A page as the daemon returns it, with databases, which have the most fields. */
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
