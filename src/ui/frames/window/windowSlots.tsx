import { createContext, type ReactNode, type RefObject, use, useMemo, useRef } from 'react';

/**
 * Empty places in the bars, into which the active workspace draws its own widgets with a portal: its Nodeshare
 * menu and the controls of its desktop session.
 */
type WindowSlots = {
  topBarNodeshareRef: RefObject<HTMLDivElement | null>;
  desktopSessionControlsRef: RefObject<HTMLDivElement | null>;
};

const Context = createContext<WindowSlots | undefined>(undefined);

export function WindowSlotsProvider({ children }: { children: ReactNode }) {
  const topBarNodeshareRef = useRef<HTMLDivElement>(null);
  const desktopSessionControlsRef = useRef<HTMLDivElement>(null);
  const slots = useMemo(() => ({ topBarNodeshareRef, desktopSessionControlsRef }), []);
  return <Context value={slots}>{children}</Context>;
}

export function useWindowSlots(): WindowSlots {
  const slots = use(Context);
  if (!slots) throw new Error('useWindowSlots must be used within the window layout');
  return slots;
}
