import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from '#src/ui/services/appContext';
import { measure } from './measure';
import { median } from './median';
import { getAppContext } from './pageObjects';
import { openCluster } from './windows';

const cluster: RootClusterUri = '/clusters/access.halden.example';
const rounds = 11;
const aim = { unit: 'ms', atMost: 50 };

measure('A list of 2,000 access requests', async () => {
  const { page } = await openCluster();
  const context = await getAppContext(page);
  const list = await page.evaluateHandle(prepareList, context, cluster, 2000);
  await page.click('[title="Access Requests"]');
  await page.locator('::-p-text(View Access Requests)').click();
  await page.waitForSelector('input[name=search]');

  const lists = [];
  const searches = [];
  for (let round = 0; round < rounds; round++) {
    lists.push(await page.evaluate(timeList, list, `from ${round} friends`));
    searches.push(await page.evaluate(timeSearch, list, `web-prod-0${1 + (round % 2)}`));
    await page.evaluate(timeSearch, list, '');
  }
  return [
    { what: "the cluster's answer, until the first row shows", value: median(lists), ...aim },
    { what: 'a search, until its rows show', value: median(searches), ...aim },
  ];
});

type List = Awaited<ReturnType<typeof prepareList>>;

/** Runs in the page: lets the cluster have many more requests, and answer when it is told to. */
async function prepareList({ zeqd }: AppContext, clusterUri: RootClusterUri, count: number) {
  const finished = await zeqd.getAccessRequests({ clusterUri });
  const { requests: few } = finished.response;
  const makeRequests = () =>
    Array.from({ length: Math.ceil(count / few.length) }, (_, n) =>
      few.map((request) => ({ ...request, id: `${n}-${request.id}` })),
    ).flat();
  let requests = makeRequests();
  let answer = () => {};
  zeqd.getAccessRequests = async () => {
    await new Promise<void>((resolve) => {
      answer = resolve;
    });
    return { ...finished, response: { ...finished.response, requests } };
  };
  return {
    nextPaint: () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve))),
    /** The newest request gets this name, by which its row is known. */
    prepareAnswer(firstRole: string) {
      const created = { seconds: BigInt(Math.round(Date.now() / 1000)), nanos: 0 };
      const newest = { created, resources: [], roles: [firstRole] };
      requests = makeRequests().map((request, n) => (n === 0 ? { ...request, ...newest } : request));
    },
    answer: () => answer(),
    getRows: () => document.querySelector('table tbody')?.textContent ?? '',
  };
}

/** Runs in the page. */
async function timeList({ nextPaint, prepareAnswer, answer, getRows }: List, firstRole: string) {
  const refresh = [...document.querySelectorAll('button')].find((button) => button.textContent === 'Refresh');
  refresh?.click();
  prepareAnswer(firstRole);
  await nextPaint();
  const startedAt = performance.now();
  answer();
  while (!getRows().includes(firstRole)) await nextPaint();
  return performance.now() - startedAt;
}

/** Runs in the page. */
async function timeSearch({ nextPaint, getRows }: List, text: string) {
  const input = document.querySelector<HTMLInputElement>('input[name=search]');
  if (!input) throw new Error('The list has no search.');
  input.value = text;
  const before = getRows();
  const startedAt = performance.now();
  input.form?.requestSubmit();
  while (getRows() === before) await nextPaint();
  return performance.now() - startedAt;
}
