import type { ReactNode } from 'react';
import { ButtonBorder, ButtonText } from '#design/Button';
import { CheckboxInput } from '#design/CheckboxInput';
import { Flex } from '#design/Flex';
import { ArrowsIn, ArrowsOut, Refresh } from '#design/Icon';
import { HoverTooltip } from '#design/Tooltip';
import { ViewMode } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import { MultiselectMenu, SortMenu, ViewModeSwitch } from '#shared/components/Controls';
import { compareTexts } from '#shared/libs/compareTexts';
import type {
  AvailableKind,
  IncludedResourceMode,
  ResourceAvailabilityFilter,
  ResourceListParams,
} from '../resourceListParams';
import {
  changeSort,
  getFilterKindName,
  getShownSort,
  getSortItems,
  resourceStatusFilterSupported,
  resourceStatusOptions,
  withKinds,
} from './filterRules';
import { IncludedResourcesSelector } from './IncludedResourcesSelector';

interface FilterPanelProps {
  params: ResourceListParams;
  setParams(params: ResourceListParams): void;
  availableKinds: AvailableKind[];
  availabilityFilter?: ResourceAvailabilityFilter;
  changeAvailableResourceMode(mode: IncludedResourceMode): void;
  /** Whether all loaded resources are selected. */
  selected: boolean;
  selectVisible(): void;
  BulkActions: ReactNode;
  currentViewMode: ViewMode;
  setCurrentViewMode(viewMode: ViewMode): void;
  expandAllLabels: boolean;
  setExpandAllLabels(expandAllLabels: boolean): void;
  /** Whether there is room for one view only. */
  hideViewModeOptions: boolean;
  onRefresh(): void;
}

/** Chooses what the list below shows, and how. */
export function FilterPanel({
  params,
  setParams,
  availableKinds,
  availabilityFilter,
  changeAvailableResourceMode,
  selected,
  selectVisible,
  BulkActions,
  currentViewMode,
  setCurrentViewMode,
  expandAllLabels,
  setExpandAllLabels,
  hideViewModeOptions,
  onRefresh,
}: FilterPanelProps) {
  const kindOptions = availableKinds
    .map(({ kind }) => ({ value: kind, label: getFilterKindName(kind) }))
    .sort((a, b) => compareTexts(a.label, b.label));
  const shownSort = getShownSort(params.sort);
  const selectTip = selected ? 'Deselect all' : 'Select all';

  return (
    <Flex minHeight={32} justifyContent="space-between" alignItems="center" flexWrap="wrap" gap={2}>
      <Flex alignItems="center" gap={2} flexWrap="wrap">
        <HoverTooltip tipContent={selectTip}>
          <span style={{ lineHeight: 0 }}>
            <CheckboxInput aria-label={selectTip} checked={selected} onChange={selectVisible} />
          </span>
        </HoverTooltip>
        {kindOptions.length > 0 && (
          <MultiselectMenu
            label="Types"
            tooltip="Filter by resource type"
            options={kindOptions}
            selected={params.kinds}
            onChange={(kinds) => setParams(withKinds(params, kinds))}
          />
        )}
        {availabilityFilter && (
          <IncludedResourcesSelector
            availabilityFilter={availabilityFilter}
            onChange={changeAvailableResourceMode}
          />
        )}
        <MultiselectMenu
          label="Health Status"
          tooltip="Health status filter is only available for database and Kubernetes resources. Support for more resource types will be added in the future."
          options={resourceStatusOptions}
          selected={params.statuses}
          disabled={!resourceStatusFilterSupported(params.kinds)}
          onChange={(statuses) => setParams({ ...params, statuses })}
        />
      </Flex>
      <Flex alignItems="center" gap={2} flexWrap="wrap">
        {BulkActions}
        <HoverTooltip tipContent="Refresh">
          <ButtonBorder size="small" aria-label="Refresh" onClick={onRefresh}>
            <Refresh size={12} />
          </ButtonBorder>
        </HoverTooltip>
        {!hideViewModeOptions && (
          <>
            {currentViewMode === ViewMode.LIST && (
              <ButtonText
                size="small"
                textTransform="none"
                onClick={() => setExpandAllLabels(!expandAllLabels)}
              >
                {expandAllLabels ? <ArrowsIn size="small" mr={1} /> : <ArrowsOut size="small" mr={1} />}
                {expandAllLabels ? 'Collapse' : 'Expand'} All Labels
              </ButtonText>
            )}
            <ViewModeSwitch currentViewMode={currentViewMode} setCurrentViewMode={setCurrentViewMode} />
          </>
        )}
        <SortMenu
          items={getSortItems(availableKinds)}
          selectedKey={shownSort.fieldName}
          selectedOrder={shownSort.dir}
          onChange={(fieldName, dir) => {
            const sort = changeSort(params.sort, fieldName, dir);
            if (sort) setParams({ ...params, sort });
          }}
        />
      </Flex>
    </Flex>
  );
}
