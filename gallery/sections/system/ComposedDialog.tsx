import { Button, Code, Input, Text } from '@chakra-ui/react';
import { useRef, useState } from 'react';
import { CloseButton } from '#design/system/components/CloseButton';
import { ComposedAlert } from '#design/system/components/ComposedAlert';
import { ComposedDialog } from '#design/system/components/ComposedDialog';
import {
  DialogBody,
  DialogCloseTrigger,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '#design/system/components/Dialog';
import { Example } from '../../Example';
import type { Section } from '../../section';

export const section: Section = {
  title: 'Composed dialog',
  group: 'System components',
  Component: () => (
    <>
      <Example
        title="Opened by its trigger"
        note="It keeps what was typed while it is closed, and a second dialog dims it."
      >
        <RequestDialog />
      </Example>
      <Example
        title="Opened by its owner"
        note="The approving button has the focus, and a press outside leaves the dialog open."
      >
        <PromptDialog />
      </Example>
      <Example title="Taller than the window, without a backdrop">
        <LongDialog />
      </Example>
    </>
  ),
};

function RequestDialog() {
  return (
    <ComposedDialog
      trigger={<Button>Request access</Button>}
      unmountOnExit={false}
      contentProps={{ width: 'lg' }}
    >
      <DialogHeader>
        <DialogTitle>Request access</DialogTitle>
        <DialogCloseTrigger>
          <CloseButton />
        </DialogCloseTrigger>
      </DialogHeader>
      <DialogBody gap="4">
        <ComposedAlert title="The last request failed">
          <Text>
            Its number is{' '}
            <Code size="md" variant="outline">
              7f1c-22ab
            </Code>
          </Text>
        </ComposedAlert>
        <Input placeholder="Reason" aria-label="Reason" />
      </DialogBody>
      <DialogFooter>
        <DialogCloseTrigger unstyled>
          <Button variant="subtle">Cancel</Button>
        </DialogCloseTrigger>
        <ComposedDialog trigger={<Button>Submit</Button>}>
          <DialogHeader>
            <DialogTitle>Submit the request?</DialogTitle>
          </DialogHeader>
          <DialogBody>Three people will be asked for their approval.</DialogBody>
          <DialogFooter>
            <DialogCloseTrigger unstyled>
              <Button>Close</Button>
            </DialogCloseTrigger>
          </DialogFooter>
        </ComposedDialog>
      </DialogFooter>
    </ComposedDialog>
  );
}

function PromptDialog() {
  const [isOpen, setIsOpen] = useState(false);
  const approveButton = useRef<HTMLButtonElement>(null);
  return (
    <>
      <Button variant="outline" onClick={() => setIsOpen(true)}>
        Ask for an approval
      </Button>
      <ComposedDialog
        open={isOpen}
        onOpenChange={({ open }) => setIsOpen(open)}
        closeOnInteractOutside={false}
        initialFocusEl={() => approveButton.current}
        contentProps={{ maxWidth: 'sm' }}
      >
        <DialogHeader>
          <DialogTitle>Allow this device?</DialogTitle>
        </DialogHeader>
        <DialogBody>It asks to join the cluster north.</DialogBody>
        <DialogFooter>
          <DialogCloseTrigger unstyled>
            <Button variant="subtle">Deny</Button>
          </DialogCloseTrigger>
          <Button ref={approveButton} onClick={() => setIsOpen(false)}>
            Approve
          </Button>
        </DialogFooter>
      </ComposedDialog>
    </>
  );
}

const releaseNotes = Array.from({ length: 40 }, (_, index) => `Version 1.${40 - index} fixes a few bugs.`);

function LongDialog() {
  return (
    <ComposedDialog trigger={<Button variant="outline">Read the release notes</Button>} hideBackdrop>
      <DialogHeader>
        <DialogTitle>Release notes</DialogTitle>
        <DialogCloseTrigger>
          <CloseButton />
        </DialogCloseTrigger>
      </DialogHeader>
      <DialogBody gap="2">
        {releaseNotes.map((note) => (
          <Text key={note}>{note}</Text>
        ))}
      </DialogBody>
    </ComposedDialog>
  );
}
