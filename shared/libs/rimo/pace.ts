/** So many messages are taken in one period. A desktop in good order stays far below. */
const MAX_MESSAGES = 10;
const PERIOD_MS = 100;

/** Leaves the page time for everything else while a desktop talks without end. */
export class Pace {
  private count = 0;
  private period: Promise<void> | undefined;

  /** What has to pass before the next message, if anything. */
  get pause(): Promise<void> | undefined {
    return this.count < MAX_MESSAGES ? undefined : this.period;
  }

  countMessage(): void {
    this.count += 1;
    this.period ??= new Promise<void>((resolve) => setTimeout(resolve, PERIOD_MS)).then(() => {
      this.count = 0;
      this.period = undefined;
    });
  }
}
