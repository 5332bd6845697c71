import type { DoreState } from '../services/dore/doreState';
import { identitySelector, useStoreSelector } from './useStoreSelector';

/** The whole state of DOre, for its own views. Other views select the parts that they show. */
export function useDoreState(): DoreState {
  return useStoreSelector('doreService', identitySelector);
}
