import { RingBuffer } from './ringBuffer';

/** Keeps the last lines of a child's output, so that an error message about that child can quote them. */
export class KeepLastChunks {
  private readonly lines: RingBuffer<string>;

  constructor(count: number) {
    this.lines = new RingBuffer(count);
  }

  add(line: string): void {
    this.lines.add(line);
  }

  /** The kept lines, oldest first. */
  getChunks(): string[] {
    return this.lines.toArray();
  }
}
