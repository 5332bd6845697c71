import type { Glyph } from '#design/Icon';
import { generateUnifiedResourceKey } from './resourceKey';
import type { ListedResource, SharedResource } from './sharedResource';

export interface SelectedResource {
  resource: ListedResource;
  unifiedResourceId: string;
}

/** A button that shows while resources are selected, and acts on all of them. */
export interface BulkAction {
  key: string;
  text: string;
  Icon: Glyph;
  disabled?: boolean;
  action(selected: SelectedResource[]): void;
}

/** In the list's order. */
export function getSelectedResources(
  resources: SharedResource[],
  selectedKeys: ReadonlySet<string>,
): SelectedResource[] {
  return resources
    .map(({ resource }) => ({ resource, unifiedResourceId: generateUnifiedResourceKey(resource) }))
    .filter(({ unifiedResourceId }) => selectedKeys.has(unifiedResourceId));
}
