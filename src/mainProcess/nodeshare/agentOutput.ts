import { EOL } from 'node:os';
import { stripVTControlCharacters } from 'node:util';

const KEPT_PIECES = 10;
const LONGEST_KEPT = 64 * 1024;

/** Keeps the last lines that an agent printed. Behind a line feed the next one begins, and counts already. */
export class AgentOutput {
  private kept = '';

  add(text: string): void {
    const pieces = (this.kept + text).split(EOL).slice(-KEPT_PIECES);
    // A line that doesn't end would fill the memory.
    this.kept = pieces.join(EOL).slice(-LONGEST_KEPT);
  }

  /** Without colours, which are taken out only here: each may have come in parts. */
  toString(): string {
    return stripVTControlCharacters(this.kept);
  }
}
