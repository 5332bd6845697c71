import { Terminal } from '@xterm/xterm';
import { expect, test } from 'vitest';
import { Logger } from '#common/logger';
import { correctEmulator, type TerminalWithCore } from './emulatorCore';
import { rememberLinksOnce } from './rememberedLinks';

test('a program that draws links without end takes only little memory', async () => {
  const term = new Terminal({ allowProposedApi: true });
  let links: TerminalWithCore['_core']['_oscLinkService'] | undefined;
  const getLinks = ({ _core }: TerminalWithCore) => {
    links = _core._oscLinkService;
  };
  correctEmulator(term, new Logger(), { rememberLinksOnce, getLinks });
  const path = 'x'.repeat(10_000);
  const draw = (count: number) =>
    `\r\x1b]8;id=${count};https://a.example/\x07a\x1b]8;;https://b.example/${path}${count}\x07b\x1b]8;;\x07`;
  const frames = Array.from({ length: 1100 }, (_, count) => draw(count)).join('');
  await new Promise<void>((resolve) => term.write(frames, resolve));
  expect(term.markers).toHaveLength(0);
  const addresses = Array.from({ length: 1200 }, (_, id) => links?.getLinkData(id)?.uri);
  expect(addresses).toContain('https://a.example/');
  expect(addresses).toContain(`https://b.example/${path}1099`);
  expect(addresses).not.toContain(`https://b.example/${path}0`);
});
