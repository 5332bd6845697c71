import { ChakraProvider, type SystemContext } from '@chakra-ui/react';
import type { ReactNode } from 'react';
import type { ColorMode } from './colorMode';
import { useColorMode } from './useColorMode';

interface ThemeProviderProps {
  /** Made by `createThemeSystem`. */
  system: SystemContext;
  forcedTheme?: ColorMode;
  children?: ReactNode;
}

/**
 * Surrounds a page of system components alone, which may have a style system of its own. The application has
 * `StaticThemeProvider`, which does without the component library.
 */
export function ThemeProvider({ system, forcedTheme, children }: ThemeProviderProps) {
  useColorMode(forcedTheme);
  return <ChakraProvider value={system}>{children}</ChakraProvider>;
}
