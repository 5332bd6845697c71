import type { IBuffer, Terminal } from '@xterm/xterm';

/** Rows of the terminal. No line that people read fills as many. */
const LONG_LINE = 32;

/**
 * The output as a search sees it: a long line, such as a whole file without a line break, counts as several. At each row
 * the search begins anew with the first row of its line, and would halt the window for half a minute.
 */
export function getSearchedBuffer(term: Terminal): { readonly active: IBuffer } {
  const normal = withoutLongLines(term.buffer.normal);
  return {
    get active() {
      const { active } = term.buffer;
      return active.type === 'normal' ? normal : active;
    },
  };
}

function withoutLongLines(buffer: IBuffer): IBuffer {
  // The first rows of a line may have been dropped already.
  const goesOn = (row: number) => buffer.getLine(row)?.isWrapped ?? true;
  const isCut = (row: number) =>
    row % LONG_LINE === 0 && Array.from({ length: LONG_LINE }, (_, index) => row - index).every(goesOn);
  const getLine = (row: number) => {
    const line = buffer.getLine(row);
    return line && isCut(row) ? Object.create(line, { isWrapped: { value: false } }) : line;
  };
  return Object.create(buffer, { getLine: { value: getLine } });
}
