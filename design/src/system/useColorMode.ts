import { useInsertionEffect } from 'react';
import { applyColorMode, type ColorMode, removeColorMode } from './colorMode';

/** Marks the window with a colour mode for as long as the view is there; without a mode the window has no mark. */
export function useColorMode(mode: ColorMode | undefined): void {
  // Before any widget below measures itself, which would style the page in the wrong mode first.
  useInsertionEffect(() => (mode ? applyColorMode(mode) : removeColorMode()), [mode]);
  useInsertionEffect(() => removeColorMode, []);
}
