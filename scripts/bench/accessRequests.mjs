import { exposeObjects, withClusterPage } from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'A list of 2,000 access requests';

const rounds = 11;
const aim = { unit: 'ms', atMost: 50 };

export const measure = () => withClusterPage(measureList);

async function measureList(page) {
  await exposeObjects(page, 'contexts', ['submittedRequests', 'zeqd']);
  await page.evaluate(prepare, '/clusters/access.halden.example', 2000);
  await page.click('[title="Access Requests"]');
  await page.locator('::-p-text(View Access Requests)').click();
  await page.waitForSelector('input[name=search]');

  const lists = [];
  const searches = [];
  for (let round = 0; round < rounds; round++) {
    lists.push(await page.evaluate(timeList, `from ${round} friends`));
    searches.push(await page.evaluate(timeSearch, `web-prod-0${1 + (round % 2)}`));
    await page.evaluate(timeSearch, '');
  }
  return [
    { what: "the cluster's answer, until the first row shows", value: median(lists), ...aim },
    { what: 'a search, until its rows show', value: median(searches), ...aim },
  ];
}

/** Runs in the page: lets the cluster have many more requests, and answer when it is told to. */
async function prepare(clusterUri, count) {
  const [context] = globalThis.contexts;
  const { response } = await context.zeqd.getAccessRequests({ clusterUri });
  const makeRequests = () =>
    Array.from({ length: count }, (_, n) => {
      const request = response.requests[n % response.requests.length];
      return { ...request, id: `${n}-${request.id}` };
    });
  let requests = makeRequests();
  let answer = () => {};
  context.zeqd = Object.create(context.zeqd, {
    getAccessRequests: {
      value: async () => {
        await new Promise((resolve) => {
          answer = resolve;
        });
        return { response: { requests } };
      },
    },
  });
  const nextPaint = () => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  globalThis.list = {
    nextPaint,
    /** The newest request gets this name, by which its row is known. */
    prepareAnswer(firstRole) {
      const [first, ...others] = makeRequests();
      const created = { seconds: BigInt(Math.round(Date.now() / 1000)), nanos: 0 };
      requests = [{ ...first, created, resources: [], roles: [firstRole] }, ...others];
    },
    answer: () => answer(),
    getRows: () => document.querySelector('table tbody').textContent,
  };
}

/** Runs in the page. */
async function timeList(firstRole) {
  const { nextPaint, prepareAnswer, answer, getRows } = globalThis.list;
  const refresh = [...document.querySelectorAll('button')].find((button) => button.textContent === 'Refresh');
  refresh.click();
  prepareAnswer(firstRole);
  await nextPaint();
  const startedAt = performance.now();
  answer();
  while (!getRows().includes(firstRole)) await nextPaint();
  return performance.now() - startedAt;
}

/** Runs in the page. */
async function timeSearch(text) {
  const { nextPaint, getRows } = globalThis.list;
  const input = document.querySelector('input[name=search]');
  input.value = text;
  const before = getRows();
  const startedAt = performance.now();
  input.form.requestSubmit();
  while (getRows() === before) await nextPaint();
  return performance.now() - startedAt;
}
