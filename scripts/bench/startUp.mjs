import {
  connectToPage,
  getLastPaint,
  getNextWindow,
  startApplication,
  timeWindow,
  withDataDir,
} from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'Start of the application';

const rounds = 9;

export const measure = () => withDataDir(measureStarts);

async function measureStarts(dataDir) {
  // The very first start also fills the directory.
  await timeApplication(dataDir);
  const applicationTimes = [];
  const emptyWindowTimes = [];
  for (let round = 0; round < rounds; round++) {
    applicationTimes.push(await timeApplication(dataDir));
    const { opening, drawing } = await timeWindow(dataDir);
    emptyWindowTimes.push(opening + drawing);
  }
  return [
    {
      what: 'until the clusters show, against an empty window of the same browser',
      value: median(applicationTimes) / median(emptyWindowTimes),
      unit: '×',
      atMost: 2,
    },
  ];
}

async function timeApplication(dataDir) {
  const startedAt = Date.now();
  const application = startApplication({ dataDir });
  try {
    const page = await connectToPage(await getNextWindow(dataDir), 'access.halden.example');
    return (await getLastPaint(page)) - startedAt;
  } finally {
    await application.quit();
  }
}
