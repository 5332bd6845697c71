import type { MouseEvent, ReactNode } from 'react';
import { createPortal } from 'react-dom';
import { styledWith } from '../styleProps';

const StyledToastLayer = styledWith('div')({
  position: 'fixed',
  inset: 0,
  zIndex: 1400,
  pointerEvents: 'none',
  '& > *': { pointerEvents: 'auto' },
});

/**
 * Covers the window above every dialog and menu, and below the tooltips, for messages that can be used at any time.
 * Its children place themselves; beside them clicks go through.
 */
export function ToastLayer({ children }: { children: ReactNode }) {
  return createPortal(
    <StyledToastLayer onMouseDown={leaveFocus}>{children}</StyledToastLayer>,
    document.body,
  );
}

/** The user goes on typing where they were, also when a pressed button vanishes with its message. */
function leaveFocus(event: MouseEvent) {
  if (event.target instanceof Element && event.target.closest('button')) event.preventDefault();
}
