type TerminalSize = { cols: number; rows: number };

/** Larger than any screen shows. */
const LARGEST_SIZE: TerminalSize = { cols: 1000, rows: 500 };

/**
 * The size that a program requests with `CSI 8 ; rows ; columns t`, given the parameters. Absurd sizes are ignored: a
 * server can send any numbers, and the end of such a terminal would be out of view.
 */
export function getRequestedSize([, rows, cols]: readonly (number | number[])[]): TerminalSize | undefined {
  if (typeof rows !== 'number' || typeof cols !== 'number') return undefined;
  const isSensible = rows >= 1 && cols >= 1 && rows <= LARGEST_SIZE.rows && cols <= LARGEST_SIZE.cols;
  return isSensible ? { cols, rows } : undefined;
}
