import type { Terminal } from '@xterm/xterm';

const frame = '[\\u2500-\\u259f\\ue0a4-\\ue0d6]';
/** A character before or behind one of those that draw frames, blocks and arrows. */
const besideFrame = new RegExp(`(?!${frame}).(?:(?<=${frame}.)|(?=${frame}))`, 'gu');

/**
 * Keeps text beside frames readable, and frames in one colour. The emulator gives frames their colour as it is, and
 * makes that of text stronger where it has to; but it decides by the first of all characters that follow each other in
 * the same colours. One that is joined stands for itself.
 */
export function separateTextFromFrames(term: Terminal): void {
  term.registerCharacterJoiner((text) =>
    [...text.matchAll(besideFrame)].map(({ 0: character, index }) => [index, index + character.length]),
  );
}
