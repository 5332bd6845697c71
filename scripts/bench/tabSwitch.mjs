import { exposeObjects, measureWork, withClusterPage } from '../measuredWindow.mjs';

export const name = 'Switching among 100 tabs, each with a list of resources';

const tabs = 100;

export const measure = () => withClusterPage(measureSwitches);

async function measureSwitches(page) {
  await exposeObjects(page, 'contexts', ['workspacesService', 'connectionTracker']);
  await page.evaluate(openTabs, tabs);
  const work = await measureWork(page, () => page.evaluate(switchTabs));
  return [{ what: 'work for one switch, with its picture', value: work / tabs, unit: 'ms', atMost: 16 }];
}

/** Runs in the page. Shows every tab once, until its list is there with the rows that are drawn ahead. */
async function openTabs(count) {
  const [{ workspacesService }] = globalThis.contexts;
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const [first] = documentsService.getDocuments();
  for (let n = 1; n < count; n++) documentsService.add({ ...first, uri: `/docs/${n}` });
  for (const { uri } of documentsService.getDocuments()) {
    documentsService.open(uri);
    while (!document.activeElement?.textContent.includes('airflow')) {
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
    await new Promise((resolve) => setTimeout(resolve, 300));
  }
}

/** Runs in the page. */
async function switchTabs() {
  const [{ workspacesService }] = globalThis.contexts;
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  for (const { uri } of documentsService.getDocuments()) {
    documentsService.open(uri);
    // The second frame begins once the first one is drawn.
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
  }
}
