import { useMemo } from 'react';
import { createNewTabOpener, type NewTabOpener } from '../services/documents/newTabOpener';
import { useAppContext } from './useAppContext';

/** Functions that never change; each looks by itself where a new tab belongs now. */
export function useNewTabOpener(): NewTabOpener {
  const { workspacesService } = useAppContext();
  return useMemo(() => createNewTabOpener(workspacesService), [workspacesService]);
}
