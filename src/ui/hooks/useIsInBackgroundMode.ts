import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from './useAppContext';

export function useIsInBackgroundMode(): boolean {
  return useStore(useAppContext().backgroundMode).state;
}
