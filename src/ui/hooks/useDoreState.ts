import type { DoreState } from '../services/dore/doreState';
import { useStoreSelector } from './useStoreSelector';

const getState = (state: DoreState) => state;

/** Everything about DOre, for its own views; others select what they show. */
export function useDoreState(): DoreState {
  return useStoreSelector('doreService', getState);
}
