import type { Label } from '#gen/varnek/lib/orvane/v1/label';
import type { ResourceListParams } from './resourceListParams';

/** Writes a text into the cluster's predicate language, whatever characters it holds. */
export function toPredicateLiteral(text: string): string {
  return `"${text.replace(/["\\]/g, '\\$&')}"`;
}

/** Joins an advanced query with the wish for one of some health statuses. */
export function buildPredicateExpression(statuses: string[] = [], query = ''): string {
  const health = [...new Set(statuses)]
    .filter(Boolean)
    .map((status) => `health.status == ${toPredicateLiteral(status)}`)
    .join(' || ');
  return query && health ? `(${query}) && (${health})` : query || health;
}

/** Narrows what is listed to the resources that have a label, too. */
export function makeAdvancedSearchQueryForLabel(
  { name, value }: Label,
  { query, search }: Pick<ResourceListParams, 'query' | 'search'>,
): string {
  const hasLabel = `labels[${toPredicateLiteral(name)}] == ${toPredicateLiteral(value)}`;
  // A double click on a label asks for it twice.
  const isAskedAlready = !hasAlternatives(query) && query.includes(hasLabel);
  return [
    hasAlternatives(query) ? `(${query})` : query,
    search && `search(${toPredicateLiteral(search)})`,
    !isAskedAlready && hasLabel,
  ]
    .filter(Boolean)
    .join(' && ');
}

/** Without parentheses only the last of them would be narrowed. */
function hasAlternatives(query: string): boolean {
  return query.replace(/"(\\.|[^"\\])*"/g, '').includes('||');
}
