import { Terminal } from '@xterm/xterm';
import { expect, test } from 'vitest';
import { Logger } from '#common/logger';
import { correctEmulator } from './emulatorCore';
import { keepAccentsInReflow } from './reflowedAccents';

test('text stays as it is when the width of the terminal changes', async () => {
  const term = new Terminal({ allowProposedApi: true, cols: 30 });
  correctEmulator(term, new Logger(), { keepAccentsInReflow });
  const write = (output: string) => new Promise<void>((resolve) => term.write(output, resolve));
  const accents = 'äöüéèàñ'.normalize('NFD').repeat(8);
  await write(`${accents}\r\n${'中'.repeat(10)}`);
  // The emulator doesn't wrap the line of the cursor, and cuts its last character in half.
  term.resize(19, 24);
  await write('\r\n');
  for (const cols of [18, 7, 25, 13, 80]) term.resize(cols, 24);
  const getLine = (line: number) => term.buffer.active.getLine(line)?.translateToString(true);
  expect(getLine(0)).toBe(accents);
  expect(getLine(1)).toContain('中'.repeat(9));
});
