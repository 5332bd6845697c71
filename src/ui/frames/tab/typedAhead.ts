/** What has been typed for a terminal that isn't there yet. Nobody sees it, so it runs whole or not at all. */
export type TypedAhead = {
  text: string;
  /**
   * When the last key was dropped, if something is missing behind the text: what was typed since may build on it, as on the
   * folder of a "cd".
   */
  droppedAt?: number;
};

export type EarlyInput =
  | { type: 'text'; text: string }
  /** An arrow key, or anything else that can't be kept. */
  | { type: 'unknown' }
  /** With Ctrl+U, or torn by a question that came by itself: the user begins it anew. */
  | { type: 'line erased' }
  /** With Ctrl+C, which takes back the lines that wait as well. */
  | { type: 'interrupted' }
  /** The user has been elsewhere, and may go on with the line or begin it anew. */
  | { type: 'left' };

export const nothingTyped: TypedAhead = { text: '' };

export function typeAhead(typed: TypedAhead, input: EarlyInput, time: number): TypedAhead {
  const text = typed.text.slice(0, typed.text.lastIndexOf('\r') + 1);
  switch (input.type) {
    case 'text':
      return typed.droppedAt === undefined
        ? { text: typed.text + input.text }
        : { ...typed, droppedAt: time };
    case 'unknown':
      return { text, droppedAt: time };
    case 'line erased':
      return { ...typed, text };
    case 'interrupted':
      return nothingTyped;
    case 'left': {
      const isWhole = typed.droppedAt === undefined && text === typed.text;
      return isWhole ? typed : { text, droppedAt: Number.NEGATIVE_INFINITY };
    }
  }
}
