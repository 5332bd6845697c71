import { exposeObjects, withClusterPage } from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'Search in 20 clusters, of which each finds 100 resources';

const rounds = 21;

export const measure = () => withClusterPage(measureSearch);

async function measureSearch(page) {
  await exposeObjects(page, 'contexts', ['clustersService', 'resourcesService']);
  await page.evaluate(connectClusters, '/clusters/access.halden.example');
  await page.click('[role=searchbox]');

  const lists = [];
  const keys = [];
  for (let round = 0; round < rounds; round++) {
    lists.push(await page.evaluate(timeList, `prod ${round}`));
    keys.push(await page.evaluate(timeKey, `web ${round}`));
  }
  return [
    { what: 'the last answer, until the ranked list shows', value: median(lists), unit: 'ms', atMost: 50 },
    {
      what: 'a key typed as that answer comes, until it is drawn',
      value: median(keys),
      unit: 'ms',
      atMost: 16,
    },
  ];
}

/** Runs in the page: puts clusters in the place of the real ones that answer when they are told to. */
function connectClusters(rootClusterUri) {
  const [{ clustersService, resourcesService }] = globalThis.contexts;
  const clusters = Array.from({ length: 20 }, (_, n) => ({
    uri: `${rootClusterUri}/leaves/harbor-${n}`,
    name: `harbor-${n}`,
    connected: true,
    leaf: true,
  }));
  clustersService.getClusters = () => clusters;

  const labels = { env: 'prod', region: 'eu-north-1', team: 'platform', tier: 'web', owner: 'ines' };
  const makeServer = (clusterUri, n) => ({
    uri: `${clusterUri}/servers/${n}`,
    name: `00000000-0000-4000-8000-${n}`,
    hostname: `web-prod-${n}`,
    addr: `10.0.0.${n}:3022`,
    labels: Object.entries(labels).map(([name, value]) => ({ name, value })),
    logins: ['ubuntu', 'root'],
  });
  const waiting = [];
  resourcesService.zeqd = {
    async listUnifiedResources({ clusterUri }) {
      const resources = Array.from({ length: 100 }, (_, n) => ({
        requiresRequest: false,
        resource: { oneofKind: 'server', server: makeServer(clusterUri, n) },
      }));
      await new Promise((resolve) => waiting.push(resolve));
      return { response: { nextKey: '', resources } };
    },
  };

  const nextPaint = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  const afterThisTask = () =>
    new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = resolve;
      port2.postMessage('after this task');
    });
  globalThis.search = {
    nextPaint,
    afterThisTask,
    type(text) {
      const input = document.querySelector('[role=searchbox]');
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value').set.call(input, text);
      input.dispatchEvent(new Event('input', { bubbles: true }));
    },
    /** Lets all clusters answer, once they were asked. */
    async answer() {
      while (waiting.length < clusters.length) await nextPaint();
      for (const resolve of waiting.splice(0)) resolve();
    },
    isListShown: () => document.querySelector('[role=menu]').textContent.includes('Connect over SSH'),
  };
}

/** Runs in the page. */
async function timeList(text) {
  const { type, answer, isListShown, nextPaint } = globalThis.search;
  type(text);
  await answer();
  const startedAt = performance.now();
  while (!isListShown()) await nextPaint();
  return performance.now() - startedAt;
}

/** Runs in the page. */
async function timeKey(text) {
  const { type, answer, afterThisTask } = globalThis.search;
  type(text);
  await answer();
  const startedAt = performance.now();
  type(`${text}!`);
  await afterThisTask();
  return performance.now() - startedAt;
}
