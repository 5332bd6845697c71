import { expect, test } from 'vitest';
import { findUnusedKey } from './takenKeys';

const none = { ctrlKey: false, altKey: false, isComposing: false };
const ctrl = { ...none, ctrlKey: true };

test.each([
  ['gets Ctrl+C', { ...ctrl, code: 'KeyC' }, { key: 'c', keyCode: 67 }],
  ['gets Ctrl+1', { ...ctrl, code: 'Digit1' }, { key: '1', keyCode: 49 }],
  ['gets Escape', { ...none, code: 'Escape' }, { key: 'Escape', keyCode: 27 }],
  ['does not get a letter that begins a word', { ...none, code: 'KeyC' }, undefined],
  ['does not get Escape, which cancels a word', { ...none, code: 'Escape', isComposing: true }, undefined],
  ['does not get Ctrl+C in the middle of a word', { ...ctrl, code: 'KeyC', isComposing: true }, undefined],
  ['does not get a letter with AltGr', { ...ctrl, code: 'KeyC', altKey: true }, undefined],
  ['does not get Ctrl+Space, which turns the input method off', { ...ctrl, code: 'Space' }, undefined],
  ['does not get an arrow key, which may choose a suggestion', { ...none, code: 'ArrowDown' }, undefined],
])('of the keys that an input method on Windows has taken, the page %s', (_, event, key) => {
  expect(findUnusedKey(event)).toEqual(key);
});
