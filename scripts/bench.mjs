// Runs every measurement and prints what came out beside what we aim for. `npm run bench -- start` runs those alone
// that have the word in their title.
import { readdirSync } from 'node:fs';
import path from 'node:path';
import { openDisplay } from './display.mjs';
import { install } from './install.mjs';
import { main, projectDir, StepFailure, say } from './steps.mjs';

await main(async () => {
  await install();
  // Some measurements load sources with Vite, which would otherwise turn every later build into one for developers.
  process.env.NODE_ENV = 'production';
  const measurements = await findMeasurements(process.argv.slice(2).join(' '));
  const { buildApplication } = await import('./bundles.mjs');
  await buildApplication();
  await openDisplay();

  const lines = [['', 'measured', 'aim', '']];
  for (const { name, measure } of measurements) {
    say(`Measuring: ${name}`);
    lines.push([name, '', '', ''], ...(await measure()).map(describe));
  }
  printTable(lines);
});

async function findMeasurements(words) {
  const files = readdirSync(path.join(projectDir, 'scripts/bench')).sort();
  const all = await Promise.all(files.map((file) => import(`./bench/${file}`)));
  const found = all.filter(({ name }) => name.toLowerCase().includes(words.toLowerCase()));
  if (found.length > 0) return found;
  const names = all.map(({ name }) => `  ${name}`);
  throw new StepFailure(`No measurement has "${words}" in its title. There are:\n${names.join('\n')}`);
}

/**
 * A measurement has what was measured, its value, and the most or the least that we aim for: `{ what, value, unit,
 * atMost }` or `{ what, value, unit, atLeast }`.
 */
function describe({ what, value, unit, atMost = Infinity, atLeast = -Infinity }) {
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
