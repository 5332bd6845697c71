/** One call between the application and the daemon. */
export type JournalEntry = {
  time: string;
  direction: 'received' | 'sent';
  method: string;
  request: unknown;
  /** The status that the call ended with; missing while it runs. */
  outcome?: string;
};

const keptEntries = 1000;
const secretFields = new Set(['password', 'pin', 'puk', 'token', 'totpCode']);

/** The latest calls in both directions, without the secrets that they carried. */
export class Journal {
  readonly #entries: JournalEntry[] = [];

  /** Enters a call that begins; the result is called with the status when it ends. */
  begin(direction: JournalEntry['direction'], method: string, request: unknown): (outcome: string) => void {
    const entry: JournalEntry = {
      time: new Date().toISOString(),
      direction,
      method,
      request: toPlainJson(request),
    };
    this.#entries.push(entry);
    if (this.#entries.length > keptEntries) this.#entries.shift();
    return (outcome) => {
      entry.outcome = outcome;
    };
  }

  get entries(): readonly JournalEntry[] {
    return this.#entries;
  }
}

function toPlainJson(request: unknown): unknown {
  return JSON.parse(
    JSON.stringify(request ?? null, (key, value: unknown) => {
      if (secretFields.has(key)) return '~FILTERED~';
      if (typeof value === 'bigint') return value.toString();
      if (value instanceof Uint8Array) return `${value.length} bytes`;
      return value;
    }),
  );
}
