import { makeEstate } from './estate';
import type { LeafCluster, RootCluster } from './model';
import { once } from './once';

const regions = ['arctic', 'baltic', 'channel', 'highlands', 'north-sea'];

/** A weather service with a cluster in each of its thousand stations, for everything that has to bear long lists. */
export const skylark: RootCluster = {
  name: 'skylark',
  proxyHost: 'skylark.example:443',
  ssoHost: '',
  version: '2.2.0',
  authClusterId: '7d9b3f0a-64c1-4f55-8a8e-3b1f2c7e9d48',
  showsRequestable: false,
  offersAccessRequests: false,
  requiresTrustedDevice: false,
  trustsThisDevice: false,
  login: { first: 'password', password: true, passwordless: false, providers: [], messageOfTheDay: '' },
  roles: [{ name: 'observer', logins: ['observer'], databaseUsers: ['reader'] }],
  users: [
    {
      name: 'nils',
      fullName: 'Nils Aasen',
      job: 'Network engineer',
      account: 'local',
      roles: ['observer'],
      requestableRoles: [],
      suggestedReviewers: [],
    },
  ],
  resources: once(() => makeServers('skylark', 'forecast', 6)),
  leaves: regions.flatMap((region) =>
    Array.from({ length: 200 }, (_, index) => makeStation(region, index + 1)),
  ),
};

function makeStation(region: string, number: number): LeafCluster {
  const name = `${region}-${String(number).padStart(3, '0')}`;
  return { name, online: number % 50 !== 0, resources: once(() => makeServers(name, 'sensors', 2)) };
}

function makeServers(company: string, service: string, count: number) {
  return makeEstate({
    company,
    regions: ['site'],
    services: [{ name: service, team: 'observation' }],
    serversPerService: { prod: count },
    offices: [],
    desktopsPerOffice: 0,
  });
}
