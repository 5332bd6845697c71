import { pluralize } from '#shared/libs/pluralize';

/** Names clusters within a sentence, such as "clusters a, b, and c". */
export function listClusters(names: readonly string[]): string {
  const list = new Intl.ListFormat('en', { type: 'conjunction' }).format(names);
  return `${pluralize(names.length, 'cluster')} ${list}`;
}
