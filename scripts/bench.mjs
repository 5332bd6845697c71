// Runs every measurement and prints what came out beside what we aim for. `npm run bench -- start` runs those alone
// that have the word in their title.
import { openDisplay } from './display.mjs';
import { install } from './install.mjs';
import { main, StepFailure, say } from './steps.mjs';

await main(async () => {
  await install();
  // Vite and the libraries would otherwise take their paths for developers.
  process.env.NODE_ENV = 'production';
  const { buildApplication } = await import('./bundles.mjs');
  await buildApplication();
  await openDisplay();

  printTable([['', 'measured', 'aim', ''], ...(await measure(process.argv.slice(2).join(' ')))]);
});

/** Measurements are tests: Vitest reads their TypeScript, ends what hangs, and gives code 1 when one of them fails. */
async function measure(words) {
  const { startVitest } = await import('vitest/node');
  const vitest = await startVitest('test', [], {
    config: 'scripts/bench/vitest.config.ts',
    testNamePattern: new RegExp(words.replace(/\W/g, '\\$&'), 'i'),
    reporters: [
      'minimal',
      { onTestCaseReady: ({ name, options }) => options.mode === 'run' && say(`Measuring: ${name}`) },
    ],
  });
  const files = vitest.state.getTestModules().toSorted((a, b) => a.moduleId.localeCompare(b.moduleId));
  const measured = files.filter((file) => file.state() !== 'skipped');
  if (measured.length > 0) return measured.flatMap(describeFile);
  const titles = files.map((file) => `  ${getTest(file).name}`);
  throw new StepFailure(`No measurement has "${words}" in its title. There are:\n${titles.join('\n')}`);
}

/** Each file holds a single measurement; it has none when it can't be loaded. */
function getTest(file) {
  return [...file.children.allTests()][0];
}

function describeFile(file) {
  const test = getTest(file);
  const errors = [...file.errors(), ...(test?.result().errors ?? [])];
  return [
    [test?.name ?? file.relativeModuleId, '', '', ''],
    ...(test?.meta().figures ?? []).map(describeFigure),
    ...errors.map(({ message }) => [`  ${message.split('\n')[0]}`, '', '', 'FAILED']),
  ];
}

function describeFigure({ what, value, unit, atMost = Infinity, atLeast = -Infinity }) {
  const aim = atMost === Infinity ? `≥ ${atLeast}` : `≤ ${atMost}`;
  const isReached = value <= atMost && value >= atLeast;
  return [
    `  ${what}`,
    `${Number(value.toPrecision(3))} ${unit}`,
    `${aim} ${unit}`,
    isReached ? 'ok' : 'NOT REACHED',
  ];
}

function printTable(lines) {
  const widths = lines[0].map((_, column) => Math.max(...lines.map((line) => line[column].length)));
  for (const line of lines)
    console.log(
      line
        .map((cell, column) => cell.padEnd(widths[column]))
        .join('  ')
        .trimEnd(),
    );
}
