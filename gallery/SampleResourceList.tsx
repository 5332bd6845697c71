import { useState } from 'react';
import {
  AvailableResourceMode,
  DefaultTab,
  LabelsViewMode,
  ViewMode,
} from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import { InfoGuidePanelProvider } from '#shared/components/SlidingSidePanel';
import { UnifiedResources, type UnifiedResourcesProps } from '#shared/components/UnifiedResources';
import { makeSuccessAttempt } from '#shared/libs/attempt';

interface SampleResourceListProps extends Partial<UnifiedResourcesProps> {
  viewMode?: ViewMode;
}

/** A resource list that remembers the filters and preferences that the user chooses. */
export function SampleResourceList({ viewMode = ViewMode.CARD, ...list }: SampleResourceListProps) {
  const [params, setParams] = useState<UnifiedResourcesProps['params']>({
    kinds: [],
    sort: { fieldName: 'name', dir: 'ASC' },
    pinnedOnly: false,
    search: '',
    query: '',
  });
  const [preferences, setPreferences] = useState({
    defaultTab: DefaultTab.ALL,
    viewMode,
    labelsViewMode: LabelsViewMode.COLLAPSED,
    availableResourceMode: AvailableResourceMode.ALL,
  });
  return (
    <InfoGuidePanelProvider>
      <UnifiedResources
        params={params}
        setParams={setParams}
        resources={[]}
        resourcesFetchAttempt={{ status: 'success', statusText: '' }}
        fetchResources={() => {}}
        availabilityFilter={{ mode: 'all', canRequestAll: true }}
        availableKinds={availableKinds}
        pinning={pinning}
        unifiedResourcePreferences={preferences}
        unifiedResourcePreferencesAttempt={makeSuccessAttempt(undefined)}
        retryGetUnifiedResourcePreferences={() => {}}
        updateUnifiedResourcesPreferences={setPreferences}
        onShowStatusInfo={() => {}}
        {...list}
      />
    </InfoGuidePanelProvider>
  );
}

const availableKinds = (['node', 'app', 'db', 'kube_cluster', 'windows_desktop', 'mcp'] as const).map(
  (kind) => ({ kind }),
);

const pinning: UnifiedResourcesProps['pinning'] = {
  kind: 'supported',
  getClusterPinnedResources: async () => ['checkout-1/db'],
  updateClusterPinnedResources: async (keys) => keys,
};
