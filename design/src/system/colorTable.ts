import type { ColorMode } from './colorMode';
import { semanticColors } from './semanticColors';
import { colors } from './tokens/colors';
import { semanticTokens } from './tokens/semanticTokens';

/** One colour, or one for each colour mode. */
type ColorValue = string | Readonly<Record<`_${ColorMode}`, string>>;
type ColorToken = { readonly value: ColorValue };
type ColorTokens = { readonly [key: string]: ColorTokens | ColorToken };

/** Colours by the full names of their tokens, as they were defined: they may refer to each other. */
export type ColorTable = ReadonlyMap<string, ColorValue>;

export function createColorTable(...trees: ColorTokens[]): ColorTable {
  return new Map(trees.flatMap((tree) => listColors(tree, 'colors')));
}

function listColors(node: ColorTokens | ColorToken, name: string): [string, ColorValue][] {
  if (isToken(node)) return [[name, node.value]];
  return Object.entries(node).flatMap(([key, child]) => listColors(child, `${name}.${key}`));
}

function isToken(node: ColorTokens | ColorToken): node is ColorToken {
  return 'value' in node;
}

/** The colours of the application's theme. */
export const themeColorTable = createColorTable(colors, semanticTokens.colors, semanticColors);
