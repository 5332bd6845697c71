import { Button } from '@chakra-ui/react';
import { ComposedEmptyState } from '#design/system/components/ComposedEmptyState';
import { WarningIcon } from '#design/system/components/statusIcons';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Composed empty state',
  group: 'System components',
  Component: () => (
    <>
      <Example title="Title alone">
        <ComposedEmptyState title="No resources match your search" />
      </Example>
      <Example title="With a glyph, a description and an action">
        <ComposedEmptyState
          icon={WarningIcon}
          title="Could not load the resources"
          description="The cluster did not answer in time. It may be restarting, or your network may have changed."
        >
          <Button variant="subtle">Retry</Button>
        </ComposedEmptyState>
      </Example>
    </>
  ),
};
