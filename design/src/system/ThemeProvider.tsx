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
 * For a page that consists only of system components, and may have a style system of its own. The application uses
 * `StaticThemeProvider`, which doesn't need the component library.
 */
export function ThemeProvider({ system, forcedTheme, children }: ThemeProviderProps) {
  useColorMode(forcedTheme);
  return <ChakraProvider value={system}>{children}</ChakraProvider>;
}
