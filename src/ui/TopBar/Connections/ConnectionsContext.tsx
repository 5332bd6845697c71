import { createContext, type ReactNode, type RefObject, use, useMemo, useState } from 'react';
import { useStateRef } from '#shared/hooks/useStateRef';
import type { ConnectionsStep } from './connectionsSteps';

/** The popover of the connections, for whoever has something to show there. */
type ConnectionsState = {
  isOpen: boolean;
  /** Tells the same to functions that run outside of drawing. */
  isOpenRef: RefObject<boolean>;
  /** What the popover begins with when it opens. */
  stepToOpen: ConnectionsStep;
  open(step?: ConnectionsStep): void;
  close(): void;
  toggle(): void;
};

const Context = createContext<ConnectionsState | undefined>(undefined);

const defaultStep: ConnectionsStep = 'connections';

export function ConnectionsContextProvider({ children }: { children: ReactNode }) {
  const [isOpen, isOpenRef, setIsOpen] = useStateRef(false);
  const [stepToOpen, setStepToOpen] = useState(defaultStep);

  const actions = useMemo(() => {
    function open(step = defaultStep) {
      setStepToOpen(step);
      setIsOpen(true);
    }
    function close() {
      setStepToOpen(defaultStep);
      setIsOpen(false);
    }
    return { open, close, toggle: () => (isOpenRef.current ? close() : open()) };
  }, [isOpenRef, setIsOpen]);

  const state = useMemo(
    () => ({ isOpen, isOpenRef, stepToOpen, ...actions }),
    [isOpen, isOpenRef, stepToOpen, actions],
  );
  return <Context value={state}>{children}</Context>;
}

export function useConnectionsContext(): ConnectionsState {
  const state = use(Context);
  if (!state) throw new Error('useConnectionsContext must be used within a ConnectionsContextProvider');
  return state;
}
