import { expect, test, vi } from 'vitest';
import { Logger } from '#common/logger';
import { ImmutableStore } from './immutableStore';

const log = vi.fn();
Logger.init({ createLogger: () => ({ error: log, warn: log, info: log }) });

type State = { counts: Map<string, number>; names: string[] };

test('a subscriber is called only if its part changes, may change the store, and is called again if it throws', () => {
  const store = new ImmutableStore<State>({ counts: new Map([['a', 0]]), names: [] });
  const { names } = store.state;
  const setCount = (count: number) => store.setState(({ counts }) => void counts.set('a', count));
  const heard: string[] = [];
  const unsubscribe = store.subscribeWithSelector(
    ({ counts }) => counts.get('a'),
    () => {
      const count = store.state.counts.get('a') ?? 0;
      heard.push(`count ${count}`);
      if (count === 1) setCount(2);
      if (count === 3) throw new Error('Three is too many.');
    },
  );
  store.subscribeWithSelector(
    (state) => state.names,
    () => heard.push('names'),
  );

  setCount(1);
  expect(heard).toEqual(['count 1', 'count 2']);
  expect(store.state.names).toBe(names);

  setCount(3);
  store.setState((draft) => void draft.names.push('new'));
  expect(heard.slice(2)).toEqual(['count 3', 'count 3', 'names']);
  expect(log).toHaveBeenCalledWith('Store failed to notify subscriber', new Error('Three is too many.'));

  unsubscribe();
  setCount(4);
  expect(heard).toHaveLength(5);
});
