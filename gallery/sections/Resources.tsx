import { Box } from '#design/Box';
import { ViewMode } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import { Example } from '../Example';
import { SampleResourceList } from '../SampleResourceList';
import { makeSampleResources } from '../sampleResources';
import type { Section } from '../section';

const resources = makeSampleResources(5000);

export const section: Section = {
  title: 'Resource list',
  group: 'Tables and forms',
  Component: () => (
    <>
      <Example title="Cards" bg="levels.sunken">
        <Box width="100%" height={600} overflow="auto">
          <SampleResourceList resources={resources} />
        </Box>
      </Example>
      <Example title="Rows" bg="levels.sunken">
        <Box width="100%" height={600} overflow="auto">
          <SampleResourceList resources={resources} viewMode={ViewMode.LIST} />
        </Box>
      </Example>
    </>
  ),
};
