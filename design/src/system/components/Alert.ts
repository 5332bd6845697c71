import { createSlotRecipeContext, type HTMLChakraProps } from '@chakra-ui/react';
import type { AlertKind } from '../recipes/alert';

const { withProvider, withContext } = createSlotRecipeContext({ key: 'alert' });

type PartProps = HTMLChakraProps<'div'>;

export type AlertRootProps = HTMLChakraProps<'div', { kind?: AlertKind }>;

export const AlertRoot = withProvider<HTMLDivElement, AlertRootProps>('div', 'root');
/** The round badge that holds a glyph or a spinner. */
export const AlertIndicator = withContext<HTMLDivElement, PartProps>('div', 'indicator');
export const AlertContent = withContext<HTMLDivElement, PartProps>('div', 'content');
export const AlertTitle = withContext<HTMLDivElement, PartProps>('div', 'title');
export const AlertDescription = withContext<HTMLDivElement, PartProps>('div', 'description');
