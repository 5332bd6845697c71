import { Button } from '@chakra-ui/react';
import { useState } from 'react';
import { ComposedAlert } from '#design/system/components/ComposedAlert';
import { WarningIcon } from '#design/system/components/statusIcons';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Composed alert',
  group: 'System components',
  Component: () => (
    <>
      <Example title="Kinds">
        <ComposedAlert title="Could not reach the cluster" description="The proxy closed the connection." />
        <ComposedAlert kind="success" title="Access granted" />
        <ComposedAlert kind="info" description={'Text shows its line breaks:\nthis is the second line.'} />
        <ComposedAlert kind="warning" title="Your session ends in 5 minutes">
          <Button size="sm" variant="subtle" alignSelf="flex-start" marginTop="2">
            Extend the session
          </Button>
        </ComposedAlert>
        <ComposedAlert kind="neutral" title="No changes since your last visit" />
        <ComposedAlert kind="cta" title="Invite your team" description="This kind has no glyph of its own." />
      </Example>
      <Example title="A glyph of the caller's, and a spinner in its place while loading">
        <ComposedAlert kind="cta" icon={WarningIcon} title="Two people still wait for an answer" />
        <ComposedAlert kind="neutral" icon={WarningIcon} isLoading title="Waiting for an approval" />
      </Example>
      <Example title="Closable" note="The alert only reports the click; its owner has to remove it.">
        <ClosableAlert />
      </Example>
    </>
  ),
};

function ClosableAlert() {
  const [isShown, setIsShown] = useState(true);
  if (!isShown) {
    return (
      <Button variant="outline" onClick={() => setIsShown(true)}>
        Show the alert again
      </Button>
    );
  }
  return <ComposedAlert kind="info" title="Version 2 is here" isClosable onClose={() => setIsShown(false)} />;
}
