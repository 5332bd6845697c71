import type { Glyph } from '#design/Icon';
import type { ListedResource } from './sharedResource';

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
