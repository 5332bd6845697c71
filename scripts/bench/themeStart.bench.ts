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
  const bareStarts = [];
  const themedStarts = [];
  for (let round = 0; round < rounds; round++) {
    bareStarts.push(await timeWindow(dataDir, { address: bare.address, text }));
    themedStarts.push(await timeWindow(dataDir, { address: themed.address, text }));
  }
  // No page can change how long its window takes to open, so that part counts the same for both.
  const opening = median([...bareStarts, ...themedStarts].map((start) => start.opening));
  const getDrawing = (starts: { drawing: number }[]) => median(starts.map(({ drawing }) => drawing));
  return [
    {
      what: 'until they show in a new window, against the same page without them',
      value: (opening + getDrawing(themedStarts)) / (opening + getDrawing(bareStarts)),
      unit: '×',
      atMost: 1.05,
    },
  ];
});
