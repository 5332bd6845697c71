import { ChakraProvider } from '@chakra-ui/react';
import type { ReactNode } from 'react';
import { themeSystem } from './themeSystem';

/** The style system without what it would add to the page: the theme's stylesheet holds that already. */
const system = { ...themeSystem, _global: [] };

/** What the system components need around them; views get it from `LazySystemProvider`. */
export function SystemProvider({ children }: { children?: ReactNode }) {
  return <ChakraProvider value={system}>{children}</ChakraProvider>;
}
