export type { BulkAction, SelectedResource } from './bulkAction';
export { getDatabaseIconName } from './databaseIcon';
export type { PinningConfig } from './pinning';
export { buildPredicateExpression, toPredicateLiteral } from './predicateExpression';
export { getResourceAvailabilityFilter } from './resourceAvailability';
export { generateUnifiedResourceKey, getResourceId, getResourceName } from './resourceKey';
export type {
  AvailableKind,
  IncludedResourceMode,
  ResourceAvailabilityFilter,
  ResourceListParams,
} from './resourceListParams';
export { openStatusInfoPanel } from './StatusInfo/openStatusInfoPanel';
export type { CheckedResource, ResourceServer } from './StatusInfo/resourceServer';
export { UnhealthyStatusInfo } from './StatusInfo/UnhealthyStatusInfo';
export type { ListedResource, SharedResource } from './sharedResource';
export { makeTargetHealth, type TargetHealth } from './targetHealth';
export { UnifiedResources } from './UnifiedResources';
export type { EmptyStateOverride, UnifiedResourcesProps } from './unifiedResourcesProps';
