import { useState } from 'react';
import type { ColorMode } from '#design/theme';

function initialMode(): ColorMode {
  const asked = new URLSearchParams(window.location.search).get('mode');
  if (asked === 'light' || asked === 'dark') return asked;
  return window.matchMedia('(prefers-color-scheme: dark)').matches ? 'dark' : 'light';
}

/** The gallery's colour mode: `?mode=` of its address, or what the system prefers. */
export function useColorMode() {
  const [mode, setMode] = useState(initialMode);

  function changeMode(next: ColorMode) {
    const address = new URL(window.location.href);
    address.searchParams.set('mode', next);
    window.history.replaceState(null, '', address);
    setMode(next);
  }
  return [mode, changeMode] as const;
}
