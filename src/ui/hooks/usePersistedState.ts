import { useReducer, useState } from 'react';
import type { PersistedState } from '../services/state/persistedState';
import { useAppContext } from './useAppContext';

type Value<Key extends keyof PersistedState> = NonNullable<PersistedState[Key]>;

/**
 * A value that outlives the window. Each key has one view that reads it and hands it to others: a change draws
 * nobody else again. The setter also takes a function of the newest value.
 */
export function usePersistedState<Key extends keyof PersistedState>(
  key: Key,
  initialState: Value<Key>,
): [value: Value<Key>, setValue: (next: Value<Key> | ((value: Value<Key>) => Value<Key>)) => void] {
  const { statePersistenceService } = useAppContext();
  const [initial] = useState(initialState);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const getValue = () => statePersistenceService.getState()[key] ?? initial;
  return [
    getValue(),
    (next) => {
      const value = typeof next === 'function' ? next(getValue()) : next;
      statePersistenceService.putState({ ...statePersistenceService.getState(), [key]: value });
      redraw();
    },
  ];
}
