import type {} from '../../gallery/bench/resourceList';
import { openBuiltPage } from './builtPages';
import { measure } from './measure';
import { measureUsualWork } from './usualWork';

const rounds = 7;

measure('A list of 5,000 resources with eight labels each', async () => {
  const page = await openBuiltPage('gallery/bench/resourceList.html');
  await page.evaluate(() => window.resourceList.answer());
  const firstPage = await measureUsualWork(page, rounds, () =>
    page.evaluate(() => window.resourceList.refresh()),
  );
  await page.evaluate(() => window.resourceList.loadAll());
  const pin = await measureUsualWork(
    page,
    rounds,
    () => page.evaluate(() => window.resourceList.pinHovered()),
    async (round) => {
      await page.locator(`::-p-aria([name="grafana-${2 + 8 * round}"][role="checkbox"])`).hover();
      await page.waitForSelector('[aria-label^=Pin][aria-pressed=false]');
    },
  );
  const scroll = await measureUsualWork(page, rounds, () =>
    page.evaluate(() => window.resourceList.scrollOn()),
  );
  const resize = await measureUsualWork(page, rounds, () =>
    page.evaluate(() => window.resourceList.resize()),
  );
  return [
    {
      what: "the first page's response, until it is on screen",
      value: firstPage,
      unit: 'ms of work',
      atMost: 22,
    },
    { what: "a click on a card's pin, until it is filled", value: pin, unit: 'ms of work', atMost: 25 },
    { what: 'a frame of a quick scroll', value: scroll / 60, unit: 'ms of work', atMost: 28 },
    { what: 'a frame while the window is resized', value: resize / 60, unit: 'ms of work', atMost: 22 },
  ];
});
