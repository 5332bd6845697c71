import { routing } from '#common/uri/routing';
import { isObject } from '#shared/libs/equalsDeep';

/**
 * Whether a stored record has a text under each of these names. What is named like `targetUri` must lie in a cluster:
 * whoever works with it later relies on that.
 */
export function hasTexts(record: unknown, names: readonly string[]): boolean {
  return isObject(record) && names.every((name) => isReadable(name, record[name]));
}

function isReadable(name: string, value: unknown): boolean {
  if (typeof value !== 'string') return false;
  return !name.endsWith('Uri') || routing.parseClusterUri(value) !== undefined;
}
