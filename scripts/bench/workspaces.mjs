import { exposeObjects, watchDrawing, withClusterPage } from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'Changes of a tab, with 7 workspaces of 30 tabs each and 300 connections';

const rounds = 200;
/** The demo world's clusters; the tabs of others are not drawn. */
const [changed, other] = ['/clusters/access.halden.example', '/clusters/varnek.northlight.example'];

export const measure = () => withClusterPage(measureChanges);

async function measureChanges(page) {
  await page.evaluateOnNewDocument(watchDrawing);
  await page.reload();
  await page.waitForSelector('::-p-text(airflow)');
  await exposeObjects(page, 'contexts', ['workspacesService', 'connectionTracker']);
  await page.evaluate(openTabs, [changed, other, ...Array.from({ length: 5 }, (_, n) => `/clusters/${n}`)]);

  const times = await page.evaluate(changeTab, changed, rounds);
  await page.evaluate(() => globalThis.drawnViews.clear());
  await page.evaluate(changeTab, changed, 1);
  const drawn = new Map(await page.evaluate(() => [...globalThis.drawnViews]));
  if (!drawn.has(changed)) throw new Error('The change was not seen.');
  return [
    { what: 'one change, until it is stored and drawn', value: median(times), unit: 'ms', atMost: 5 },
    { what: 'drawn by it in another workspace', value: drawn.get(other) ?? 0, unit: 'views', atMost: 0 },
  ];
}

/** Runs in the page. Each tab leaves a connection, so some are opened only to be closed. */
function openTabs(clusterUris) {
  const [{ workspacesService }] = globalThis.contexts;
  for (const clusterUri of clusterUris) {
    workspacesService.addWorkspace({ uri: clusterUri, proxyHost: 'any.example:443' });
    const documentsService = workspacesService.getWorkspaceDocumentService(clusterUri);
    for (let n = 0; n < 43; n++) {
      documentsService.add({
        uri: `/docs/${clusterUri.replaceAll('/', '-')}-${n}`,
        kind: 'doc.terminal_zeq_node',
        title: `ubuntu@host-${n}`,
        rootClusterId: clusterUri.split('/').at(-1),
        serverId: `host-${n}`,
        serverUri: `${clusterUri}/servers/host-${n}`,
        login: 'ubuntu',
        status: 'connecting',
        origin: 'search_bar',
      });
    }
    for (const { uri } of documentsService.getDocuments().slice(30)) documentsService.close(uri);
  }
}

/** Runs in the page. */
async function changeTab(clusterUri, rounds) {
  const [{ workspacesService }] = globalThis.contexts;
  const documentsService = workspacesService.getWorkspaceDocumentService(clusterUri);
  const { uri } = documentsService.getZeqNodeDocuments()[0];
  const times = [];
  for (let round = 0; round < rounds; round++) {
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    const startedAt = performance.now();
    documentsService.update(uri, { title: `ubuntu@host-${Math.random()}` });
    await new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = resolve;
      port2.postMessage('after this task');
    });
    times.push(performance.now() - startedAt);
  }
  return times;
}
