import { useEffect, useRef } from 'react';
import { announce } from '#design/announce';
import { useStoreSelector } from '../hooks/useStoreSelector';
import { isDoreRunning } from '../services/dore/doreState';

/** Makes screen readers announce that DOre has started or stopped, which is otherwise only visible. */
export function useDoreNews(): void {
  const isRunning = useStoreSelector('doreService', isDoreRunning);
  const wasRunning = useRef(isRunning);
  useEffect(() => {
    if (isRunning === wasRunning.current) return;
    wasRunning.current = isRunning;
    announce(isRunning ? 'DOre started' : 'DOre stopped');
  }, [isRunning]);
}
