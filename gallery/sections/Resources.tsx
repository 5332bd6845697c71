import type { ReactNode } from 'react';
import { Box } from '#design/Box';
import { ViewMode } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import {
  type CheckedResource,
  type ResourceServer,
  UnhealthyStatusInfo,
} from '#shared/components/UnifiedResources';
import { Example } from '../Example';
import { SampleResourceList } from '../SampleResourceList';
import { makeSampleResources } from '../sampleResources';
import type { Section } from '../section';

const resources = makeSampleResources(5000);
const failure = { status: 'failed', statusText: 'The cluster took too long to answer.' } as const;

export const section: Section = {
  title: 'Resource list',
  group: 'Tables and forms',
  Component: () => (
    <>
      <ListExample id="cards" title="5,000 resources as cards">
        <SampleResourceList resources={resources} />
      </ListExample>
      <ListExample title="As rows, and what can fail">
        <SampleResourceList
          resources={resources}
          viewMode={ViewMode.LIST}
          resourcesFetchAttempt={failure}
          pinning={{
            kind: 'supported',
            getClusterPinnedResources: failToRead,
            updateClusterPinnedResources: async (keys) => keys,
          }}
        />
      </ListExample>
      <ListExample title="Without resources">
        <SampleResourceList />
        <SampleResourceList resourcesFetchAttempt={failure} />
      </ListExample>
      <Example title="What is wrong with a resource">
        <Box width={450}>
          <UnhealthyStatusInfo
            resource={database}
            servers={servers}
            attempt={{ status: 'success', statusText: '' }}
            fetch={() => {}}
          />
        </Box>
      </Example>
    </>
  ),
};

function ListExample({ id, title, children }: { id?: string; title: string; children: ReactNode }) {
  return (
    <Example title={title} bg="levels.sunken">
      <Box id={id} width="100%" maxHeight={640} overflow="auto">
        {children}
      </Box>
    </Example>
  );
}

async function failToRead(): Promise<never> {
  throw new Error('The cluster took too long to answer.');
}

const database: CheckedResource = {
  kind: 'db',
  name: 'orders',
  description: '',
  type: 'Amazon RDS PostgreSQL',
  protocol: 'postgres',
  labels: [],
  requiresRequest: false,
};

const servers: ResourceServer[] = [
  {
    kind: 'db_server',
    hostname: 'agent-1.north.example',
    hostId: '2993395f-daf6-42a4-9fac-dbc6bfd6b0b9',
    targetHealth: {
      status: 'unhealthy',
      message: 'The last 3 health checks failed.',
      error: 'dial tcp: connection refused',
    },
  },
  { kind: 'db_server', hostname: 'agent-2.north.example', hostId: '9d04b5a7-1ee8-47db-9f57-f5fc7574b3a7' },
];
