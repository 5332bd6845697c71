import { Logger } from '#common/logger';

/** What every store is made of: one state, and subscribers that hear of each change before the next line runs. */
export abstract class StateHolder<State> {
  protected readonly logger = new Logger(this.constructor.name);
  private subscribers: (() => void)[] = [];

  constructor(public state: State) {}

  subscribe(subscriber: () => void): void {
    this.subscribers = [...this.subscribers, subscriber];
  }

  /** Removes the first entry of the subscriber. */
  unsubscribe(subscriber: () => void): void {
    const index = this.subscribers.indexOf(subscriber);
    if (index >= 0) this.subscribers = this.subscribers.toSpliced(index, 1);
  }

  protected publish(state: State): void {
    this.state = state;
    for (const notify of this.subscribers) {
      try {
        notify();
      } catch (error) {
        this.logger.error('Store failed to notify subscriber', error);
      }
    }
  }
}
