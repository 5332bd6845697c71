import type { Terminal } from '@xterm/xterm';

/** A character behind one of those that draw frames, blocks and arrows. */
const behindFrame = /(?<=[\u2500-\u259f\ue0a4-\ue0d6])[^\u2500-\u259f\ue0a4-\ue0d6]/gu;

/**
 * Keeps text beside frames readable. The emulator gives frames their colour as it is, and with it all that follows them
 * in the same colours, because it decides by the first character. One that is joined stands for itself.
 */
export function separateTextFromFrames(term: Terminal): void {
  term.registerCharacterJoiner((text) =>
    [...text.matchAll(behindFrame)].map(({ 0: character, index }) => [index, index + character.length]),
  );
}
