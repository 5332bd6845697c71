import { colorReferences } from '#gen/theme/colorReferences';

/** The colour tree that widgets read: palette and semantic colours, each leaf a reference to its token. */
export const LEGACY_THEME_COLORS = colorReferences;

/** From a variable reference to the name of its token. */
export const cssVarToTokenPath: ReadonlyMap<string, string> = new Map(
  listReferences(LEGACY_THEME_COLORS, 'colors'),
);

type ReferenceTree = { readonly [key: string]: ReferenceTree | string };

function listReferences(tree: ReferenceTree, name: string): [string, string][] {
  return Object.entries(tree).flatMap(([key, node]) =>
    typeof node === 'string' ? [[node, `${name}.${key}`]] : listReferences(node, `${name}.${key}`),
  );
}
