/** Cuts text that arrives in pieces into lines. */
export class LineSplitter {
  private rest = '';

  constructor(private readonly onLine: (line: string) => void) {}

  add(text: string): void {
    const [first = '', ...others] = text.split('\n');
    this.rest += first;
    for (const start of others) {
      this.onLine(this.rest.replace(/\r$/, ''));
      this.rest = start;
    }
  }

  /** Hands over a last line that has no line feed. */
  end(): void {
    if (this.rest) this.onLine(this.rest);
    this.rest = '';
  }
}
