import { exposeObjects, measureWork, watchDrawing, withClusterPage } from '../measuredWindow.mjs';

export const name = 'The diagnostics of DOre, with five of their reports in tabs';

const changes = 200;

export const measure = () => withClusterPage(measureRuns);

async function measureRuns(page) {
  await page.evaluateOnNewDocument(watchDrawing);
  await page.reload();
  await page.waitForSelector('::-p-text(airflow)');
  await exposeObjects(page, 'contexts', ['workspacesService', 'doreService']);
  const drawn = await page.evaluate(countDrawnViews);

  const measureChange = async () =>
    (await measureWork(page, () => page.evaluate(changeTab, changes))) / changes;
  await page.evaluate(openTabs, 5, false);
  await measureChange();
  const withoutReports = await measureChange();
  await page.evaluate(openTabs, 5, true);
  const withReports = await measureChange();
  return [
    { what: 'drawn by a run that finds nothing new', value: drawn, unit: 'views', atMost: 0 },
    {
      what: 'work that the reports add to each change of a tab, which stores them all',
      value: withReports - withoutReports,
      unit: 'ms',
      atMost: 1,
    },
  ];
}

/** Runs in the page. */
async function countDrawnViews() {
  const [{ doreService }] = globalThis.contexts;
  const whenDrawn = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 100)));
  await doreService.start();
  await doreService.runDiagnostics();
  await whenDrawn();
  if (globalThis.drawnViews.size === 0) throw new Error('The start of DOre was not seen.');
  globalThis.drawnViews.clear();
  const [report] = await doreService.runDiagnostics();
  if (!report) throw new Error('The diagnostics failed.');
  await whenDrawn();
  return [...globalThis.drawnViews.values()].reduce((sum, count) => sum + count, 0);
}

/** Runs in the page: opens reports, or as many empty tabs in their place, behind the list of resources. */
async function openTabs(count, areReports) {
  const [{ workspacesService, doreService }] = globalThis.contexts;
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const [first, ...others] = documentsService.getDocuments();
  for (const { uri } of others) documentsService.close(uri);
  for (let n = 0; n < count; n++) {
    if (areReports) doreService.openReport(await doreService.createReport());
    else documentsService.add({ uri: `/docs/${n}`, kind: 'doc.blank', title: 'New Tab' });
  }
  documentsService.open(first.uri);
}

/** Runs in the page. */
async function changeTab(times) {
  const [{ workspacesService }] = globalThis.contexts;
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const [{ uri }] = documentsService.getDocuments();
  for (let n = 0; n < times; n++) {
    documentsService.update(uri, { title: `halden ${n}` });
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  }
}
