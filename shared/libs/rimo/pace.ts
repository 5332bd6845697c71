import type { DecodedMessage } from './codec/decodedMessage';

/** So much may come in one period. A desktop in good order stays far below. */
const LIMIT = 10;
const PERIOD_MS = 100;

/** Leaves the page time for everything else while a desktop talks without end. */
export class Pace {
  private total = 0;
  private period: Promise<void> | undefined;

  /** What has to pass before the next message, if anything. */
  get pause(): Promise<void> | undefined {
    return this.total < LIMIT ? undefined : this.period;
  }

  count(kind: DecodedMessage['kind']): void {
    this.total += getWeight(kind);
    this.period ??= new Promise<void>((resolve) => setTimeout(resolve, PERIOD_MS)).then(() => {
      this.total = 0;
      this.period = undefined;
    });
  }
}

/** Pictures are what a desktop is there for. */
function getWeight(kind: DecodedMessage['kind']): number {
  switch (kind) {
    case 'rdpFastPathPdu':
      // A worker decodes these pictures, and waits until the page has drawn those before.
      return 0;
    case 'pngFrame':
      return 0.1;
    default:
      return 1;
  }
}
