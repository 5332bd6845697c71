import { createContext, type ReactNode, type RefObject, use, useMemo, useRef } from 'react';

/** Empty places in the bars, into which the visible tab renders its own controls with a portal. */
type WindowSlots = { desktopSessionControlsRef: RefObject<HTMLDivElement | null> };

const Context = createContext<WindowSlots | undefined>(undefined);

export function WindowSlotsProvider({ children }: { children: ReactNode }) {
  const desktopSessionControlsRef = useRef<HTMLDivElement>(null);
  const slots = useMemo(() => ({ desktopSessionControlsRef }), []);
  return <Context value={slots}>{children}</Context>;
}

export function useWindowSlots(): WindowSlots {
  const slots = use(Context);
  if (!slots) throw new Error('useWindowSlots must be used within the window layout');
  return slots;
}
