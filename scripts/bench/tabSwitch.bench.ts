import type { AppContext } from '#src/ui/services/appContext';
import { measure } from './measure';
import { getAppContext } from './pageObjects';
import { measureUsualWork } from './usualWork';
import { openCluster } from './windows';

const tabs = 100;

measure('Switching among 100 tabs, each with a list of resources', async () => {
  const { page } = await openCluster();
  const context = await getAppContext(page);
  await page.evaluate(openTabs, context, tabs);
  const work = await measureUsualWork(page, tabs, (round) => page.evaluate(switchTo, context, round));
  return [{ what: 'a switch, until the other list shows', value: work, unit: 'ms of work', atMost: 45 }];
});

/** Runs in the page. Shows every tab once, until its list is there with the rows that are rendered ahead. */
async function openTabs({ workspacesService }: AppContext, count: number) {
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const list = documentsService?.getActive();
  if (!documentsService || !list) throw new Error('No list is open.');
  for (let n = 1; n < count; n++) documentsService.add({ ...list, uri: `/docs/${n}` });
  for (const { uri } of documentsService.getDocuments()) {
    documentsService.open(uri);
    while (!document.activeElement?.textContent.includes('airflow')) {
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    await new Promise((resolve) => setTimeout(resolve, 300));
  }
}

/** Runs in the page. */
async function switchTo({ workspacesService }: AppContext, index: number) {
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const tab = documentsService?.getDocuments()[index];
  if (!documentsService || !tab) throw new Error('The tab is not there.');
  documentsService.open(tab.uri);
  // The second frame begins once the first one is drawn.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
}
