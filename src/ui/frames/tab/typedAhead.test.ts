import { expect, test } from 'vitest';
import { type EarlyInput, nothingTyped, typeAhead } from './typedAhead';

const arrow = { type: 'unknown' } as const;
const ctrlU = { type: 'line erased' } as const;
const ctrlC = { type: 'interrupted' } as const;
const elsewhere = { type: 'left' } as const;

test.each<[what: string, inputs: (string | EarlyInput)[], text: string]>([
  ['lines, and half a one', ['make\r', 'ls'], 'make\rls'],
  ['nothing from the line on that lacks a key', ['ls\r', 'cd od', arrow, 'l\r', 'rm *\r'], 'ls\r'],
  ['nothing of a line that is erased', ['ls\r', 'rm', ctrlU, 'pwd\r'], 'ls\rpwd\r'],
  ['nothing behind a missing key, whatever is erased', ['cd od', arrow, '\r', 'r', ctrlU, 'rm *\r'], ''],
  ['nothing from before Ctrl+C', ['make\r', arrow, 'l', ctrlC, 'pwd\r'], 'pwd\r'],
  ['neither half of a line that was left', ['ls\r', 'sudo ', elsewhere, 'reboot\r'], 'ls\r'],
  ['what is typed after a look elsewhere between two lines', ['ls\r', elsewhere, 'pwd\r'], 'ls\rpwd\r'],
])('a terminal gets %s', (_, inputs, text) => {
  const typed = inputs.reduce(
    (now, input) => typeAhead(now, typeof input === 'string' ? { type: 'text', text: input } : input, 0),
    nothingTyped,
  );
  expect(typed.text).toBe(text);
});
