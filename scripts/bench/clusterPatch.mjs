import { importSource } from '../importSource.mjs';
import { median } from '../median.mjs';

export const name = 'Changes of clusters, 50 root clusters with 200 leaf clusters each';

const rounds = 50;
/** Within one frame of the page. */
const aim = { unit: 'ms', atMost: 16 };
const stream = 'main-process-init-cluster-store-subscription';

export async function measure() {
  const parts = await loadParts();
  const { store, addPage } = openStore(parts);
  await store.syncRootClusters();
  for (const { uri } of store.getRootClusters()) await store.sync(uri);
  await addPage();

  const roots = store.getRootClusters();
  const pick = (round) => roots[round % roots.length];
  const one = await time((round) => store.set({ ...pick(round), proxyVersion: `18.1.${round}` }));
  const synced = await time((round) => store.sync(pick(round).uri));
  const loggedOut = await time((round) => store.logout(pick(round).uri));
  return [
    { what: 'one cluster, until the page has it', value: one, ...aim },
    { what: 'a root cluster synced with its leaf clusters', value: synced, ...aim },
    { what: 'a root cluster logged out', value: loggedOut, ...aim },
  ];
}

async function time(change) {
  const times = [];
  for (let round = 0; round < rounds; round++) {
    const start = performance.now();
    await change(round);
    times.push(performance.now() - start);
  }
  return median(times);
}

/** The real store, a page at the other end of a real link, and a daemon that answers at once. */
function openStore({ ClusterStore, connectPage, listenToAcknowledgedStream, applyPatches }) {
  const answer = async (response) => ({ response });
  const zeqd = {
    listRootClusters: () => answer({ clusters: Array.from({ length: 50 }, (_, n) => makeRoot(n)) }),
    getCluster: ({ clusterUri }) => answer({ ...makeRoot(0), uri: clusterUri }),
    listLeafClusters: ({ clusterUri }) =>
      answer({ clusters: Array.from({ length: 200 }, (_, n) => makeLeaf(clusterUri, n)) }),
    logout: () => answer({}),
  };
  const store = new ClusterStore(async () => zeqd, {
    async crashWindow(error) {
      throw error;
    },
  });

  function addPage() {
    const { page } = connectPage({
      [stream]: (sender) => store.registerSender(sender),
    });
    let clusters;
    return new Promise((resolve) => {
      listenToAcknowledgedStream(page, stream, ({ kind, value }) => {
        clusters = kind === 'state' ? value : applyPatches(clusters, value);
        resolve();
      });
    });
  }
  return { store, addPage };
}

function makeRoot(n) {
  return {
    uri: `/clusters/root-${n}.example`,
    name: `root-${n}`,
    proxyHost: `root-${n}.example:443`,
    connected: true,
    leaf: false,
    features: { advancedAccessWorkflows: true, isUsageBasedBilling: false },
    authClusterId: '8f3c1a52-7f0e-4b0e-9f57-0b7f0c1f2a11',
    proxyVersion: '18.1.0',
    showResources: 1,
    profileStatusError: '',
    ssoHost: '',
    loggedInUser: makeUser(),
  };
}

function makeLeaf(rootUri, n) {
  return { ...makeRoot(n), uri: `${rootUri}/leaves/leaf-${n}`, name: `leaf-${n}`, leaf: true };
}

function makeUser() {
  const rights = { list: true, read: true, edit: false, create: true, delete: false, use: true };
  return {
    name: 'ines',
    roles: ['access', 'editor', 'auditor'],
    activeRequests: [],
    suggestedReviewers: ['tom', 'amara'],
    requestableRoles: ['admin', 'database-admin'],
    userType: 1,
    isDeviceTrusted: false,
    trustedDeviceRequirement: 0,
    validUntil: { seconds: 1_900_000_000n, nanos: 0 },
    acl: { tokens: rights, servers: rights, apps: rights, dbs: rights, reviewRequests: true },
  };
}

function loadParts() {
  return importSource(`
    import { Logger } from './common/logger';
    export { applyPatches } from 'immer';
    export { ClusterStore } from './src/mainProcess/clusterStore/clusterStore';
    export { connectPage } from './src/testing/connectPage';
    export { listenToAcknowledgedStream } from './src/bridge/page/acknowledgedStream';
    const ignore = () => {};
    Logger.init({ createLogger: () => ({ info: ignore, warn: ignore, error: ignore }) });
  `);
}
