import { onTestFinished } from 'vitest';
import { openBuiltPage } from '../../e2e/builtPage';
import type {} from '../../gallery/bench/resourceList';
import { measure } from './measure';
import { median } from './median';

const rounds = 7;

measure('A list of 5,000 resources with eight labels each', async () => {
  const { page, close } = await openBuiltPage('gallery/bench/resourceList.html');
  onTestFinished(close);
  await page.evaluate(() => window.resourceList.answer());
  const firstPage = await repeat(() => page.evaluate(() => window.resourceList.refresh()));
  await page.evaluate(() => window.resourceList.loadAll());
  const pin = await repeat(async (round) => {
    const card = page.getByRole('checkbox', { name: `grafana-${2 + 8 * round}`, exact: true });
    await card.hover();
    await page.locator('[aria-label^=Pin][aria-pressed=false]').waitFor();
    return page.evaluate(() => window.resourceList.pinHovered());
  });
  const scroll = await repeat(() => page.evaluate(() => window.resourceList.scrollOn()));
  const resize = await repeat(() => page.evaluate(() => window.resourceList.resize()));
  return [
    { what: "the first page's answer, until it is on screen", value: firstPage, unit: 'ms', atMost: 100 },
    { what: 'a click on a pin, until it is filled', value: pin, unit: 'ms', atMost: 50 },
    { what: 'frames over 50 ms in a scroll of 6,000 pixels', value: scroll, unit: 'frames', atMost: 0 },
    { what: "frames over 50 ms while the window's edge is drawn", value: resize, unit: 'frames', atMost: 0 },
  ];
});

async function repeat(action: (round: number) => Promise<number>): Promise<number> {
  const results = [];
  for (let round = 0; round < rounds; round++) results.push(await action(round));
  return median(results);
}
