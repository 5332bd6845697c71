import { useState } from 'react';
import { Box } from '#design/Box';
import {
  AvailableResourceMode,
  DefaultTab,
  LabelsViewMode,
  ViewMode,
} from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import { InfoGuidePanelProvider } from '#shared/components/SlidingSidePanel';
import { UnifiedResources, type UnifiedResourcesProps } from '#shared/components/UnifiedResources';
import { makeSuccessAttempt } from '#shared/libs/attempt';
import { Example } from '../Example';
import { makeSampleResources } from '../sampleResources';
import type { Section } from '../section';

export const section: Section = {
  title: 'Resource list',
  group: 'Tables and forms',
  Component: () => (
    <>
      <Example title="Cards" bg="levels.sunken">
        <SampleList viewMode={ViewMode.CARD} />
      </Example>
      <Example title="Rows" bg="levels.sunken">
        <SampleList viewMode={ViewMode.LIST} />
      </Example>
    </>
  ),
};

const resources = makeSampleResources(5000);
const kinds = ['node', 'app', 'db', 'kube_cluster', 'windows_desktop', 'mcp'] as const;

function SampleList({ viewMode }: { viewMode: ViewMode }) {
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
    <Box width="100%" height={600} overflow="auto">
      <InfoGuidePanelProvider>
        <UnifiedResources
          params={params}
          setParams={setParams}
          resources={resources}
          resourcesFetchAttempt={{ status: 'success', statusText: '' }}
          fetchResources={() => {}}
          availabilityFilter={{ mode: 'all', canRequestAll: true }}
          availableKinds={kinds.map((kind) => ({ kind }))}
          pinning={pinning}
          unifiedResourcePreferences={preferences}
          unifiedResourcePreferencesAttempt={makeSuccessAttempt(undefined)}
          retryGetUnifiedResourcePreferences={() => {}}
          updateUnifiedResourcesPreferences={setPreferences}
          onShowStatusInfo={() => {}}
        />
      </InfoGuidePanelProvider>
    </Box>
  );
}

const pinning: UnifiedResourcesProps['pinning'] = {
  kind: 'supported',
  getClusterPinnedResources: async () => ['checkout-1/db'],
  updateClusterPinnedResources: async () => {},
};
