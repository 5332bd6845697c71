import type { AccessList } from '#gen/varnek/accesslist/v1/accesslist';

/** An access list to which a request can be promoted. */
export type UiAccessList = {
  id: string;
  title: string;
  description: string;
  /** What its members get. */
  grants: { roles: string[]; traits: Record<string, string[]> };
};

/** Lists without a name, or without a word on what they are, can't be offered. */
export function makeUiAccessLists(accessLists: readonly AccessList[]): UiAccessList[] {
  return accessLists.flatMap(({ header, spec }) => {
    if (!header?.metadata || !spec) return [];
    const { title, description, grants } = spec;
    const traits = (grants?.traits ?? []).map(({ key, values }) => [key, values] as const);
    return {
      id: header.metadata.name,
      title,
      description,
      grants: { roles: (grants?.roles ?? []).toSorted(), traits: Object.fromEntries(traits) },
    };
  });
}
