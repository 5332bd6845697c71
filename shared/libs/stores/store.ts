import { StateHolder } from './stateHolder';

/** Holds a small record that changes field by field. */
export class Store<State extends object> extends StateHolder<State> {
  /** Lays the given fields over the state; always makes a new state and notifies. */
  setState(changes: Partial<State>): void {
    this.publish({ ...this.state, ...changes });
  }
}
