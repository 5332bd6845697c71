export type { BulkAction, SelectedResource } from './bulkAction';
export { getDatabaseIconName } from './databaseIcon';
export { mapResourceToViewItem } from './mapResourceToViewItem';
export { getResourcePinningSupport, type PinningConfig, PinningSupport } from './pinning';
export {
  buildPredicateExpression,
  makeAdvancedSearchQueryForLabel,
  toPredicateLiteral,
} from './predicateExpression';
export { getResourceAvailabilityFilter } from './resourceAvailability';
export { generateUnifiedResourceKey, getResourceId, getResourceName } from './resourceKey';
export type {
  AvailableKind,
  IncludedResourceMode,
  ResourceAvailabilityFilter,
  ResourceListParams,
} from './resourceListParams';
export { openStatusInfoPanel } from './StatusInfo/openStatusInfoPanel';
export { type CheckedResource, isCheckedResource, type ResourceServer } from './StatusInfo/resourceServer';
export { UnhealthyStatusInfo } from './StatusInfo/UnhealthyStatusInfo';
export type { ListedResource, SharedResource } from './sharedResource';
export { makeTargetHealth, shouldWarnResourceStatus, type TargetHealth } from './targetHealth';
export { UnifiedResources } from './UnifiedResources';
export type { EmptyStateOverride, UnifiedResourcesProps } from './unifiedResourcesProps';
