import { Logger } from '#design/logger';

const logger = new Logger('store');

/** Holds one state and tells its subscribers, at once and in their order, whenever a new one takes its place. */
export class Store<State> {
  private readonly subscribers: (() => void)[] = [];

  constructor(private current: State) {}

  get state(): State {
    return this.current;
  }

  subscribe(subscriber: () => void): void {
    this.subscribers.push(subscriber);
  }

  unsubscribe(subscriber: () => void): void {
    const index = this.subscribers.indexOf(subscriber);
    if (index >= 0) this.subscribers.splice(index, 1);
  }

  /** For the derived store, which decides how its state may change. */
  protected publish(next: State): void {
    this.current = next;
    for (const subscriber of [...this.subscribers]) {
      try {
        subscriber();
      } catch (error) {
        logger.error(`Store ${this.constructor.name} failed to notify subscriber`, error);
      }
    }
  }
}
