import type { PreparedRequest } from './preparedRequest';

const yuki = 'yuki@northlight.example';
const henrik = 'henrik@northlight.example';

export const northlightRequests: PreparedRequest[] = [
  {
    user: yuki,
    reason: 'Aurora measurements: the spectrograph has to follow us all night',
    roles: ['lab-admin'],
    reviewers: ['amara'],
    hoursAgo: 4,
    window: { startsIn: 20, hours: 10 },
  },
  {
    user: 'noor',
    reason: 'Calibration after the storm',
    roles: ['lab-admin'],
    resources: [{ kind: 'node', name: 'spectra-shared-01' }],
    reviewers: ['amara'],
    hoursAgo: 6,
    window: { startsIn: 48, hours: 8 },
  },
  {
    user: yuki,
    reason: 'Nightly runs on the shared machines',
    roles: ['lab-admin'],
    reviewers: [henrik],
    hoursAgo: 30,
    window: { startsIn: -24, hours: 120 },
    reviews: [{ author: henrik, state: 'APPROVED', reason: 'Keep an eye on the heat.', hoursAgo: 26 }],
  },
  {
    user: 'noor',
    reason: 'Comet',
    roles: ['lab-admin'],
    reviewers: [henrik],
    hoursAgo: 40,
    window: { startsIn: 90, hours: 6 },
    reviews: [{ author: henrik, state: 'APPROVED', reason: 'Clear skies!', hoursAgo: 39 }],
  },
];
