import { expect, test } from 'vitest';
import { normalizeShortcut } from './keyboardShortcut';

test.each([
  ['linux', 'Shift+Ctrl+a', 'Ctrl+Shift+A'],
  ['linux', ' a + Ctrl ', 'Ctrl+A'],
  ['win32', 'F5', 'F5'],
  ['win32', 'Ctrl+`', 'Ctrl+`'],
  ['darwin', 'Command+Control+Tab', 'Control+Command+Tab'],
  ['linux', ' + ', ''],
] as const)('on %s "%s" means "%s"', (platform, text, shortcut) => {
  expect(normalizeShortcut(text, platform)).toEqual({ shortcut, problems: [] });
});

const modifiers = 'Valid modifiers are: "Ctrl", "Alt", "Shift".';

test.each([
  ['linux', 'shift+Ctrl+a', [`"shift" cannot be used as a modifier. ${modifiers}`]],
  [
    'linux',
    'x+Ctrl+y+x+a',
    ['Duplicate modifier found.', `"y", "x" cannot be used as a modifier. ${modifiers}`],
  ],
  ['linux', 'Ctrl+Ctrl+A', ['Duplicate modifier found.']],
  ['linux', 'f5', ['"f5" cannot be used as a key code.', '"f5" must be used together with a modifier.']],
  [
    'linux',
    'Ctrl',
    ['"Ctrl" cannot be used as a key code.', '"Ctrl" must be used together with a modifier.'],
  ],
  [
    'linux',
    'Ctrl  +  A',
    ['" A" cannot be used as a key code.', `"Ctrl " cannot be used as a modifier. ${modifiers}`],
  ],
  [
    'darwin',
    'Ctrl+A',
    ['"Ctrl" cannot be used as a modifier. Valid modifiers are: "Control", "Option", "Shift", "Command".'],
  ],
] as const)('on %s "%s" is refused', (platform, text, problems) => {
  expect(normalizeShortcut(text, platform).problems).toEqual(problems);
});
