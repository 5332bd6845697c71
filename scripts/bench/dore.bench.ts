import type { AppContext } from '#src/ui/services/appContext';
import { compare } from './compare';
import { countDrawnViews } from './drawnViews';
import { measure } from './measure';
import { measureWork } from './measureWork';
import { getAppContext } from './pageObjects';
import { openCluster } from './windows';

const rounds = 11;
const changes = 50;

measure('The diagnostics of DOre, with five of their reports in tabs', async () => {
  const { page } = await openCluster();
  await countDrawnViews(page);
  const context = await getAppContext(page);
  const drawn = await page.evaluate(countViewsOfRun, context);

  const measureChanges = (areReports: boolean) => async () => {
    await page.evaluate(openTabs, context, 5, areReports);
    return measureWork(page, () => page.evaluate(changeTab, context, changes));
  };
  const ratio = await compare(rounds, measureChanges(true), measureChanges(false));
  return [
    { what: 'views rendered by a run that finds nothing new', value: drawn, unit: 'views', atMost: 0 },
    {
      what: 'a change of a tab, which stores the reports, against the same with empty tabs',
      value: ratio,
      unit: '×',
      atMost: 1.35,
    },
  ];
});

/** Runs in the page. */
async function countViewsOfRun({ doreService }: AppContext) {
  const whenDrawn = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve, 100)));
  await doreService.start();
  await doreService.runDiagnostics();
  await whenDrawn();
  if (window.drawnViews.size === 0) throw new Error('The start of DOre was not seen.');
  window.drawnViews.clear();
  const [report] = await doreService.runDiagnostics();
  if (!report) throw new Error('The diagnostics failed.');
  await whenDrawn();
  return [...window.drawnViews.values()].reduce((sum, count) => sum + count, 0);
}

/** Runs in the page: opens reports or, for comparison, empty tabs, and returns to the list of resources. */
async function openTabs({ workspacesService, doreService }: AppContext, count: number, areReports: boolean) {
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const [first, ...others] = documentsService?.getDocuments() ?? [];
  if (!documentsService || !first) throw new Error('No list is open.');
  for (const { uri } of others) documentsService.close(uri);
  for (let n = 0; n < count; n++) {
    if (areReports) doreService.openReport(await doreService.createReport());
    else documentsService.add({ uri: `/docs/${n}`, kind: 'doc.blank', title: 'New Tab' });
  }
  documentsService.open(first.uri);
}

/** Runs in the page. */
async function changeTab({ workspacesService }: AppContext, times: number) {
  const documentsService = workspacesService.getActiveWorkspaceDocumentService();
  const [first] = documentsService?.getDocuments() ?? [];
  if (!documentsService || !first) throw new Error('No list is open.');
  for (let n = 0; n < times; n++) {
    documentsService.update(first.uri, { title: `halden ${n}` });
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  }
}
