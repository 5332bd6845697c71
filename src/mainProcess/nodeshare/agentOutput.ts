import { EOL } from 'node:os';
import { stripVTControlCharacters } from 'node:util';

const KEPT_PIECES = 10;
const LONGEST_KEPT = 64 * 1024;

/** The last lines of an output, without colours. Behind a line feed the next one begins, and counts already. */
export function processAgentOutput(output: string): string {
  return stripVTControlCharacters(output).split(EOL).slice(-KEPT_PIECES).join(EOL);
}

/** Keeps the end of what an agent prints. */
export class AgentOutput {
  private kept = '';

  add(text: string): void {
    this.kept = (this.kept + text).slice(-LONGEST_KEPT);
  }

  /** Colours are taken out only here: each may have come in parts. */
  toString(): string {
    return processAgentOutput(this.kept);
  }
}
