import { ChakraProvider } from '@chakra-ui/react';
import { type ReactNode, useLayoutEffect } from 'react';
import type { ColorMode } from './resolveColors';
import type { ThemeSystem } from './themeSystem';

interface ThemeProviderProps {
  system: ThemeSystem;
  forcedTheme?: ColorMode;
  children?: ReactNode;
}

/** Gives the views below it the style system and marks the window's root with the colour mode. */
export function ThemeProvider({ system, forcedTheme, children }: ThemeProviderProps) {
  useLayoutEffect(() => applyColorMode(forcedTheme), [forcedTheme]);
  return <ChakraProvider value={system}>{children}</ChakraProvider>;
}

/** Switches every colour at once, without the transitions that widgets have for their own changes. */
function applyColorMode(mode: ColorMode | undefined): () => void {
  const root = document.documentElement;
  const noTransitions = document.createElement('style');
  noTransitions.textContent = '*, *::before, *::after { transition: none !important; }';
  document.head.append(noTransitions);

  root.classList.remove('light', 'dark');
  if (mode) root.classList.add(mode);
  root.style.colorScheme = mode ?? '';

  // Reading a computed value makes the browser apply the new colours while transitions are still off.
  void window.getComputedStyle(document.body).color;
  const timer = window.setTimeout(() => noTransitions.remove(), 1);

  return () => {
    window.clearTimeout(timer);
    noTransitions.remove();
    root.classList.remove('light', 'dark');
    root.style.colorScheme = '';
  };
}
