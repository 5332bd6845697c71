import { onTestFinished } from 'vitest';
import { serveBuiltPage } from '../../e2e/builtPage';
import { measure } from './measure';
import { median } from './median';
import { makeDataDir, timeWindow } from './windows';

const rounds = 15;
/** What both pages show. */
const text = 'Forget this cluster?';

measure('Start of a page with the theme, a button and a dialog', async () => {
  const bare = await serveBuiltPage('design/bench/bareStart.html');
  onTestFinished(bare.close);
  const themed = await serveBuiltPage('design/bench/themedStart.html');
  onTestFinished(themed.close);
  const dataDir = makeDataDir();
  // The first window also fills the directory.
  await timeWindow(dataDir);
  const delays = [];
  for (let round = 0; round < rounds; round++) {
    const bareStart = await timeWindow(dataDir, { address: bare.address, text });
    const themedStart = await timeWindow(dataDir, { address: themed.address, text });
    delays.push(themedStart.drawing - bareStart.drawing);
  }
  return [
    {
      what: 'until they show in a new window, longer than the same page without them',
      value: median(delays),
      unit: 'ms',
      // Two frames: a page shows with one of them or with the next.
      atMost: 33,
    },
  ];
});
