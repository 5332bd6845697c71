import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';

/** The programs in the terminals, each of which is a `recorder.sh`. */
export class Terminals {
  private readonly folder: string;
  private heard = new Map<number, number>();

  constructor(home: string) {
    this.folder = path.join(home, 'typed');
    mkdirSync(this.folder);
  }

  /** The process ids of the programs that still run, the oldest first. */
  get running(): number[] {
    return this.all.filter(isRunning);
  }

  /** Returns what has been typed into any of the terminals since the last call. */
  takeTyped(): string {
    return this.all
      .map((id) => {
        const typed = readFileSync(path.join(this.folder, String(id)));
        const start = this.heard.get(id) ?? 0;
        this.heard.set(id, typed.length);
        return typed.subarray(start).toString();
      })
      .join('');
  }

  killProgram(id: number): void {
    process.kill(id);
  }

  private get all(): number[] {
    return readdirSync(this.folder)
      .map(Number)
      .sort((a, b) => a - b);
  }
}

function isRunning(id: number): boolean {
  try {
    return process.kill(id, 0);
  } catch {
    return false;
  }
}
