import { Box } from '#design/Box';
import { LinearProgress } from '#shared/components/LinearProgress';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Progress',
  group: 'Messages and status',
  Component: () => (
    <Example title="A line while something is in progress">
      <Box position="relative" width={240} p={2} bg="levels.sunken">
        Over the edge of its parent
        <LinearProgress />
      </Box>
      <Box width={240} bg="levels.sunken">
        In the flow
        <LinearProgress absolute={false} />
        of the content around it
      </Box>
    </Example>
  ),
};
