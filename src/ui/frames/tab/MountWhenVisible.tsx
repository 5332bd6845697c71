import { type ReactNode, useState } from 'react';

/** Mounts its content when it is first seen, and keeps it from then on. */
export function MountWhenVisible({ visible, children }: { visible: boolean; children: ReactNode }) {
  const [wasVisible, setWasVisible] = useState(visible);
  if (visible && !wasVisible) setWasVisible(true);
  return wasVisible ? children : null;
}
