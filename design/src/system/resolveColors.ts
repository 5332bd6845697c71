import { cssVarToTokenPath } from './cssVariables';
import { type ThemeSystem, themeSystem } from './themeSystem';

export type ColorMode = 'light' | 'dark';

/** A tree of token names or variable references, and the colours that it resolves to. */
type ColorTree = string | { readonly [key: string]: ColorTree };
type Resolved<Tree> = Tree extends string ? string | undefined : { [Key in keyof Tree]: Resolved<Tree[Key]> };

const reference = /var\((--[A-Za-z0-9-]+)\)|\{([^}]+)\}/g;

/**
 * The colour of a token (`colors.terminal.foreground`) in a colour mode, with every reference in it written
 * out; nothing for an unknown token and for one that refers back to itself.
 */
export function resolveColorToken(
  system: ThemeSystem,
  tokenName: string,
  mode: ColorMode,
): string | undefined {
  return resolveToken(system, tokenName, mode, []);
}

function resolveToken(system: ThemeSystem, tokenName: string, mode: ColorMode, seen: readonly string[]) {
  const variable = system.tokens.getByName(tokenName)?.extensions.cssVar?.var;
  return variable && resolveVariable(system, variable, mode, seen);
}

function resolveVariable(
  system: ThemeSystem,
  variable: string,
  mode: ColorMode,
  seen: readonly string[],
): string | undefined {
  if (seen.includes(variable)) return undefined;
  const { cssVarMap } = system.tokens;
  const value: unknown = cssVarMap.get(`_${mode}`)?.get(variable) ?? cssVarMap.get('base')?.get(variable);
  if (typeof value !== 'string' || value === '') return undefined;

  const chain = [...seen, variable];
  let isComplete = true;
  const color = value.replace(reference, (_, referencedVariable?: string, referencedToken = '') => {
    const resolved = referencedVariable
      ? resolveVariable(system, referencedVariable, mode, chain)
      : resolveToken(system, referencedToken, mode, chain);
    if (!resolved) isComplete = false;
    return resolved ?? '';
  });
  return isComplete ? color : undefined;
}

/** Resolves every leaf of a tree such as `theme.colors.terminal`, for code that paints outside of CSS. */
export function resolveColorTokens<const Tree extends ColorTree>(
  system: ThemeSystem,
  tokens: Tree,
  mode: ColorMode,
): Resolved<Tree> {
  return resolveTree(system, tokens, mode) as Resolved<Tree>;
}

function resolveTree(system: ThemeSystem, tokens: ColorTree, mode: ColorMode): unknown {
  if (typeof tokens === 'string') {
    return resolveColorToken(system, cssVarToTokenPath.get(tokens) ?? tokens, mode);
  }
  return Object.fromEntries(
    Object.entries(tokens).map(([key, child]) => [key, resolveTree(system, child, mode)]),
  );
}

/** A colour of the application's theme, for painting that doesn't follow the mode in force. */
export function resolveVarnekColor(tokenName: string, mode: ColorMode): string | undefined {
  return resolveColorToken(themeSystem, tokenName, mode);
}
