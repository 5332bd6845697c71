import { type Draft, enableMapSet, produce } from 'immer';
import { Store } from './store';

enableMapSet();

/** Holds a state of which every change keeps the parts that it did not touch, so that views can tell by identity. */
export class ImmutableStore<State> extends Store<State> {
  /** Edits a working copy. A change that throws leaves the state as it was and notifies nobody. */
  override setState(change: (draft: Draft<State>) => void): void {
    this.publish(
      produce(this.state, (draft) => {
        change(draft);
      }),
    );
  }

  /** For stores whose state is a record. */
  protected change(changes: Partial<State>): void {
    super.setState(changes);
  }

  /**
   * Calls back after a change of the selected part alone, and returns the function that ends that. The selector
   * returns a part of the state or a plain value, never something that it makes anew.
   */
  subscribeWithSelector<Selected>(selector: (state: State) => Selected, callback: () => void): () => void {
    let selected = selector(this.state);
    const notify = () => {
      const previous = selected;
      const next = selector(this.state);
      if (Object.is(next, previous)) return;
      // Remembered first: the callback may change this very store, which comes back here.
      selected = next;
      try {
        callback();
      } catch (error) {
        selected = previous;
        throw error;
      }
    };
    this.subscribe(notify);
    return () => this.unsubscribe(notify);
  }
}
