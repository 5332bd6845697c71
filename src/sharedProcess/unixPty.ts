import type { ReadStream } from 'node:tty';
import type { IPty } from '@lydell/node-pty';

/** A pseudo-terminal of macOS or Linux, with the parts that the library's types leave out. */
export type UnixPty = IPty & {
  readonly fd: number;
  /** Sets the encoding in which `onData` decodes the output. */
  setEncoding(encoding: BufferEncoding): void;
  on(event: 'end' | 'close', listener: () => void): void;
  /** Where the output is read from. */
  readonly _socket: ReadStream;
};

export function isUnixPty(pty: IPty): pty is UnixPty {
  return 'fd' in pty;
}
