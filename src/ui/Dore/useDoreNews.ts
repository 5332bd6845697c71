import { useEffect, useRef } from 'react';
import { announce } from '#design/announce';
import { useStoreSelector } from '../hooks/useStoreSelector';
import { isDoreRunning } from '../services/dore/doreState';

/** Lets screen readers say that DOre has started or stopped, which others see by its buttons and a dot. */
export function useDoreNews(): void {
  const isRunning = useStoreSelector('doreService', isDoreRunning);
  const wasRunning = useRef(isRunning);
  useEffect(() => {
    if (isRunning === wasRunning.current) return;
    wasRunning.current = isRunning;
    announce(isRunning ? 'DOre started' : 'DOre stopped');
  }, [isRunning]);
}
