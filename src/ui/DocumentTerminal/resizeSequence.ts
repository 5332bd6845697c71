export type TerminalSize = { cols: number; rows: number };

/** Larger than any screen shows, and small enough for the emulator to keep its lines in memory. */
const LARGEST_SIZE: TerminalSize = { cols: 1000, rows: 500 };

/**
 * The size that a program asks for with `CSI 8 ; rows ; columns t`, given the parameters. Output of a server can hold
 * anything here: what names no size asks for none.
 */
export function getRequestedSize([, rows, cols]: readonly (number | number[])[]): TerminalSize | undefined {
  if (typeof rows !== 'number' || typeof cols !== 'number' || rows < 1 || cols < 1) return undefined;
  return { cols: Math.min(cols, LARGEST_SIZE.cols), rows: Math.min(rows, LARGEST_SIZE.rows) };
}
