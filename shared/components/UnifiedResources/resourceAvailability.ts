import { AvailableResourceMode } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import type { IncludedResourceMode, ResourceAvailabilityFilter } from './resourceListParams';

/** What a stored choice means in a cluster that lets the user see, or not, what the user could request. */
export function getResourceAvailabilityFilter(
  preference: AvailableResourceMode,
  canRequestAll: boolean,
): ResourceAvailabilityFilter {
  switch (preference) {
    case AvailableResourceMode.NONE:
      return { mode: canRequestAll ? 'none' : 'accessible', canRequestAll };
    case AvailableResourceMode.ALL:
      return { mode: canRequestAll ? 'all' : 'accessible', canRequestAll };
    case AvailableResourceMode.REQUESTABLE:
      return { mode: 'requestable', canRequestAll };
    default:
      return { mode: 'accessible', canRequestAll };
  }
}

/** Whether the list leaves out resources that the user would see without a choice. */
export function isNarrowing({ mode, canRequestAll }: ResourceAvailabilityFilter): boolean {
  return mode === 'requestable' || (mode === 'accessible' && canRequestAll);
}

/** How a choice is stored. */
export const availableResourceModes: Record<IncludedResourceMode, AvailableResourceMode> = {
  none: AvailableResourceMode.NONE,
  accessible: AvailableResourceMode.ACCESSIBLE,
  requestable: AvailableResourceMode.REQUESTABLE,
  all: AvailableResourceMode.ALL,
};
