import { type ClusterUri, type RootClusterUri, routing } from '#common/uri/routing';
import { compareTexts } from '#shared/libs/compareTexts';
import type { SearchedResource } from '../resources/resourcesService';
import {
  getField,
  getFields,
  getLabels,
  type LabelMatch,
  type ResourceMatch,
  type ResourceSearchResult,
} from './searchResult';

export const MAX_RANKED_RESULTS = 10;

/** Where the user is; what is near ranks higher. */
export type CurrentWorkspace = { workspaceUri?: RootClusterUri; localClusterUri?: ClusterUri };

/** The best results first. */
export function rankResults(
  results: readonly SearchedResource[],
  search: string,
  currentWorkspace: CurrentWorkspace,
): ResourceSearchResult[] {
  const terms = search.split(' ').filter(Boolean).map(toLowerCase);
  return results
    .map((result) => scoreResult(result, terms, currentWorkspace))
    .sort(
      (one, other) => other.score - one.score || compareTexts(mainResourceName(one), mainResourceName(other)),
    )
    .slice(0, MAX_RANKED_RESULTS);
}

export function mainResourceName(result: SearchedResource): string {
  return getField(result, getFields(result).main);
}

/** How much of the value the term covers, in per cent. */
export function getLengthScore(term: string, value: string): number {
  return Math.floor((term.length / value.length) * 100);
}

function scoreResult(
  result: SearchedResource,
  terms: readonly string[],
  currentWorkspace: CurrentWorkspace,
): ResourceSearchResult {
  const labelMatches = findLabelMatches(result, terms);
  const { resourceMatches, score } = findResourceMatches(result, terms);
  const total = labelMatches.reduce((sum, match) => sum + match.score, score);
  return {
    ...result,
    labelMatches,
    resourceMatches,
    score: total * getNearness(result, currentWorkspace) * (result.requiresRequest ? 0.95 : 1),
  };
}

function findLabelMatches(result: SearchedResource, terms: readonly string[]): LabelMatch[] {
  const labels = getLabels(result).map(({ name, value }) => ({
    labelName: name,
    name: toLowerCase(name),
    value: toLowerCase(value),
  }));
  return terms.flatMap((searchTerm) =>
    labels.flatMap(({ labelName, name, value }) => {
      const match = (kind: LabelMatch['kind'], text: string): LabelMatch[] =>
        text.includes(searchTerm)
          ? [{ kind, labelName, searchTerm, score: getLengthScore(searchTerm, text) }]
          : [];
      return [...match('label-name', name), ...match('label-value', value)];
    }),
  );
}

function findResourceMatches(
  result: SearchedResource,
  terms: readonly string[],
): { resourceMatches: ResourceMatch[]; score: number } {
  const { main, searchable } = getFields(result);
  const texts = searchable.map((field) => ({ field, text: toLowerCase(getField(result, field)) }));
  const resourceMatches: ResourceMatch[] = [];
  let score = 0;
  for (const searchTerm of terms) {
    for (const { field, text } of texts) {
      if (!text.includes(searchTerm)) continue;
      resourceMatches.push({ field, searchTerm });
      score += getLengthScore(searchTerm, text) * getWeight(field === main, searchTerm === text);
    }
  }
  return { resourceMatches, score };
}

function getWeight(isMainField: boolean, isWholeValue: boolean): number {
  if (!isMainField) return 2;
  return isWholeValue ? 5 * 1.25 : 5;
}

function getNearness({ resource }: SearchedResource, current: CurrentWorkspace): number {
  const { workspaceUri, localClusterUri } = current;
  const isInWorkspace = workspaceUri && routing.belongsToProfile(workspaceUri, resource.uri);
  const isInLocalCluster = localClusterUri === routing.ensureClusterUri(resource.uri);
  return (isInWorkspace ? 1.1 : 1) * (isInLocalCluster ? 1.1 : 1);
}

function toLowerCase(text: string): string {
  return text.toLocaleLowerCase();
}
