import { setImmediate as nextTurn } from 'node:timers/promises';
import { Terminal } from '@xterm/xterm';
import { expect, test } from 'vitest';
import { Logger } from '#common/logger';
import { correctEmulator } from './emulatorCore';
import { limitWork } from './outputBudget';

test('earlier output is kept when the width changes while a program redraws the screen', async () => {
  const term = new Terminal({ allowProposedApi: true, cols: 80, rows: 24 });
  correctEmulator(term, new Logger(), { limitWork: (corrected) => limitWork(corrected, () => {}) });
  const lines = Array.from({ length: 100 }, (_, index) => `${index + 1}\r\n`);
  const frame = `\x1b[H\x1b[J${lines.slice(0, 20).join('')}`;
  let isWritten = false;
  term.write(lines.join('') + frame.repeat(3000), () => {
    isWritten = true;
  });
  // Continues when the emulator makes its first pause, in the middle of this output.
  await new Promise<void>((resolve) => term.onLineFeed(resolve));
  expect(isWritten).toBe(false);
  for (let cols = 79; !isWritten; cols = 159 - cols) {
    term.resize(cols, 24);
    await nextTurn();
  }
  expect(term.buffer.active.getLine(0)?.translateToString(true)).toBe('1');
});
