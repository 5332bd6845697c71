import { serveBuiltPage } from '../builtPage.mjs';
import { timeWindow, withDataDir } from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'Start of a page with the theme, a button and a dialog';

const rounds = 15;
/** What both pages show. */
const text = 'Forget this cluster?';

export const measure = () => withDataDir(measurePages);

async function measurePages(dataDir) {
  const bare = await serveBuiltPage('design/bench/bareStart.html');
  const themed = await serveBuiltPage('design/bench/themedStart.html');
  try {
    // The first window also fills the directory.
    await timeWindow(dataDir);
    const [bareStarts, themedStarts] = [[], []];
    for (let round = 0; round < rounds; round++) {
      bareStarts.push(await timeWindow(dataDir, { ...bare, text }));
      themedStarts.push(await timeWindow(dataDir, { ...themed, text }));
    }
    // No page can change how long its window takes to open, so that part counts the same for both.
    const opening = median([...bareStarts, ...themedStarts].map((start) => start.opening));
    const timeUntilShown = (starts) => opening + median(starts.map(({ drawing }) => drawing));
    return [
      {
        what: 'until they show in a new window, against the same page without them',
        value: timeUntilShown(themedStarts) / timeUntilShown(bareStarts),
        unit: '×',
        atMost: 1.05,
      },
    ];
  } finally {
    await Promise.all([bare.close(), themed.close()]);
  }
}
