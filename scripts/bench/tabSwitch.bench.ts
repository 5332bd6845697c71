import type { AppContext } from '#src/ui/services/appContext';
import { measure } from './measure';
import { measureWork } from './measureWork';
import { getAppContext } from './pageObjects';
import { openCluster } from './windows';

const tabs = 100;

measure('Switching among 100 tabs, each with a list of resources', async () => {
  const { page } = await openCluster();
  const context = await getAppContext(page);
  await page.evaluate(openTabs, context, tabs);
  const work = await measureWork(page, () => page.evaluate(switchTabs, context));
  return [{ what: 'work for one switch, with its picture', value: work / tabs, unit: 'ms', atMost: 16 }];
});

/** Runs in the page. Shows every tab once, until its list is there with the rows that are drawn ahead. */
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
async function switchTabs({ workspacesService }: AppContext) {
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  for (const { uri } of documentsService?.getDocuments() ?? []) {
    documentsService?.open(uri);
    // The second frame begins once the first one is drawn.
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  }
}
