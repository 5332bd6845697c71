import type { DoreState } from '../services/dore/doreState';
import { identitySelector, useStoreSelector } from './useStoreSelector';

/** Everything about DOre, for its own views; others select what they show. */
export function useDoreState(): DoreState {
  return useStoreSelector('doreService', identitySelector);
}
