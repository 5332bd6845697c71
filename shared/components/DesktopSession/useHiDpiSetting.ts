import { useState } from 'react';

const storageKey = 'hlv_varnek_desktop_hidpi';

/** Whether a desktop uses all pixels of a dense screen, which is remembered for each desktop by its name. */
export function useHiDpiSetting(desktop: string): [isEnabled: boolean, toggle: () => void] {
  const [isEnabled, setIsEnabled] = useState(() => readSettings().get(desktop) === true);

  function toggle(): void {
    // Read again: another tab may have changed the setting of its own desktop.
    const settings = readSettings().set(desktop, !isEnabled);
    localStorage.setItem(storageKey, JSON.stringify(Object.fromEntries(settings)));
    setIsEnabled(!isEnabled);
  }
  return [isEnabled, toggle];
}

function readSettings(): Map<string, unknown> {
  try {
    return new Map(Object.entries(JSON.parse(localStorage.getItem(storageKey) ?? '{}') ?? {}));
  } catch {
    return new Map();
  }
}
