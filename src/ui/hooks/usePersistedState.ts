import { useReducer, useState } from 'react';
import type { PersistedState } from '../services/state/statePersistenceService';
import { useAppContext } from './useAppContext';

/**
 * A value that outlives the window. Each key has one view that reads it and hands it to others: a change draws
 * nobody else again.
 */
export function usePersistedState<Key extends keyof PersistedState>(
  key: Key,
  initialState: NonNullable<PersistedState[Key]>,
): [value: NonNullable<PersistedState[Key]>, setValue: (value: NonNullable<PersistedState[Key]>) => void] {
  const { statePersistenceService } = useAppContext();
  const [initial] = useState(initialState);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const value = statePersistenceService.getState()[key] ?? initial;
  return [
    value,
    (next) => {
      statePersistenceService.putState({ ...statePersistenceService.getState(), [key]: next });
      redraw();
    },
  ];
}
