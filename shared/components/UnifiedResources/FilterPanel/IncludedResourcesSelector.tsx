import { Box } from '#design/Box';
import { Toggle } from '#design/Toggle';
import { FilterButton } from '#shared/components/Controls';
import { isNarrowing } from '../resourceAvailability';
import type { IncludedResourceMode, ResourceAvailabilityFilter } from '../resourceListParams';

interface IncludedResourcesSelectorProps {
  availabilityFilter: ResourceAvailabilityFilter;
  onChange(mode: IncludedResourceMode): void;
}

/** Chooses whether the list shows resources that the user would have to request. */
export function IncludedResourcesSelector({ availabilityFilter, onChange }: IncludedResourcesSelectorProps) {
  const { mode, canRequestAll } = availabilityFilter;
  const showsRequestable = mode === 'requestable' || mode === 'all';

  function toggle() {
    if (showsRequestable) onChange('accessible');
    else onChange(canRequestAll ? 'all' : 'requestable');
  }

  return (
    <FilterButton
      caption="Access Requests"
      tooltip="Filter by resource availability"
      isFiltering={isNarrowing(availabilityFilter)}
    >
      {() => (
        <Box p={3} color="text.main" fontSize={1}>
          <Toggle isToggled={showsRequestable} onToggle={toggle}>
            <Box ml={2}>Show requestable resources</Box>
          </Toggle>
        </Box>
      )}
    </FilterButton>
  );
}
