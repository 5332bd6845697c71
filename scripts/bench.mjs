// Runs every measurement and prints what came out beside what we aim for.
import { readdirSync } from 'node:fs';
import path from 'node:path';
import { openDisplay } from './display.mjs';
import { install } from './install.mjs';
import { main, projectDir, say } from './steps.mjs';

await main(async () => {
  install();
  const { buildApplication } = await import('./bundles.mjs');
  await buildApplication();
  await openDisplay();

  const lines = [['', 'measured', 'aim', '']];
  for (const file of readdirSync(path.join(projectDir, 'scripts/bench')).sort()) {
    const { name, measure } = await import(`./bench/${file}`);
    say(`Measuring: ${name}`);
    lines.push([name, '', '', ''], ...(await measure()).map(describe));
  }
  printTable(lines);
});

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
