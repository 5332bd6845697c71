import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from '#src/ui/services/appContext';
import { countDrawnViews } from './drawnViews';
import { measure } from './measure';
import { getAppContext } from './pageObjects';
import { measureUsualWork } from './usualWork';
import { openCluster } from './windows';

const rounds = 11;
const changes = 20;
/** Clusters of the demo; the tabs of others are not rendered. */
const changed: RootClusterUri = '/clusters/access.halden.example';
const other: RootClusterUri = '/clusters/varnek.northlight.example';

measure('Changes of a tab, with 7 workspaces of 30 tabs each and 300 connections', async () => {
  const { page } = await openCluster();
  await countDrawnViews(page);
  const context = await getAppContext(page);
  const others = Array.from({ length: 5 }, (_, n): RootClusterUri => `/clusters/${n}`);
  await page.evaluate(openTabs, context, [changed, other, ...others]);

  const work = await measureUsualWork(page, rounds, () =>
    page.evaluate(changeTab, context, changed, changes),
  );
  await page.evaluate(() => window.drawnViews.clear());
  await page.evaluate(changeTab, context, changed, 1);
  const drawn = new Map(await page.evaluate(() => [...window.drawnViews]));
  if (!drawn.has(changed)) throw new Error('The change was not seen.');
  return [
    {
      what: 'a change, until it is stored and drawn',
      value: work / changes,
      unit: 'ms of work',
      atMost: 5,
    },
    { what: 'views rendered in another workspace', value: drawn.get(other) ?? 0, unit: 'views', atMost: 0 },
  ];
});

/** Runs in the page. Each tab adds an entry to the list of connections, so some are opened only to be closed. */
function openTabs({ workspacesService }: AppContext, clusterUris: RootClusterUri[]) {
  for (const clusterUri of clusterUris) {
    workspacesService.addWorkspace({ uri: clusterUri, proxyHost: 'any.example:443' });
    const documentsService = workspacesService.getWorkspaceDocumentService(clusterUri);
    const rootClusterId = clusterUri.replace('/clusters/', '');
    for (let n = 0; n < 43; n++) {
      documentsService.add({
        uri: `/docs/${rootClusterId}-${n}`,
        kind: 'doc.terminal_zeq_node',
        title: `ubuntu@host-${n}`,
        rootClusterId,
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
async function changeTab({ workspacesService }: AppContext, clusterUri: RootClusterUri, times: number) {
  const documentsService = workspacesService.getWorkspaceDocumentService(clusterUri);
  const [session] = documentsService.getZeqNodeDocuments();
  if (!session) throw new Error('No session is open.');
  for (let n = 0; n < times; n++) {
    documentsService.update(session.uri, { title: `ubuntu@host-${Math.random()}` });
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  }
}
