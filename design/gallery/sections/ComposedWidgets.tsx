/*
 * Samples of the composed alerts, empty states and dialogs, exported as plain components. There is
 * no `section` export here, so the gallery's index gets no entry from this module; something has
 * to render the three exports. The alerts and empty states need next to no state, while each
 * dialog shows a different way to open, close and fill one. Nothing is shared between the samples
 * except the imported parts.
 */
import { Button, Code, Input, Stack, Text } from '@chakra-ui/react';
import { useRef, useState } from 'react';
import { CloseButton } from '#design/system/components/CloseButton';
import { ComposedAlert } from '#design/system/components/ComposedAlert';
import { ComposedDialog } from '#design/system/components/ComposedDialog';
import { ComposedEmptyState } from '#design/system/components/ComposedEmptyState';
import {
  DialogBody,
  DialogCloseTrigger,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '#design/system/components/Dialog';
import { WarningIcon } from '#design/system/components/statusIcons';

/**
 * Goes through the kinds of alert, with and without a title, description, glyph or children. The
 * first one passes no `kind` and so shows the default.
 */
export function ComposedAlerts() {
  // Belongs to the last alert alone. Closing it puts a button in its place that brings it back, so
  // the sample can be tried again without a reload.
  const [isShown, setIsShown] = useState(true);
  // The description with two lines stands in braces because a quoted JSX attribute would keep `\n`
  // as a backslash and a letter instead of a line break.
  return (
    <Stack gap="3" maxWidth="2xl">
      <ComposedAlert title="Could not reach the cluster" description="The proxy closed the connection." />
      <ComposedAlert kind="success" title="Access granted" />
      <ComposedAlert kind="info" description={'Two lines of text:\nthe second one stands below the first.'} />
      <ComposedAlert kind="warning" title="Your session ends in 5 minutes">
        <Button size="sm" variant="subtle" alignSelf="flex-start" marginTop="2">
          Extend the session
        </Button>
      </ComposedAlert>
      <ComposedAlert kind="neutral" title="No changes since your last visit" />
      <ComposedAlert kind="cta" title="Invite your team" description="Without a glyph there is no badge." />
      <ComposedAlert kind="cta" icon={WarningIcon} title="The same with a glyph of its own" />
      <ComposedAlert kind="neutral" isLoading icon={WarningIcon} title="Waiting for an approval" />
      {isShown ? (
        <ComposedAlert
          kind="info"
          title="Press the cross to dismiss this one"
          isClosable
          onClose={() => setIsShown(false)}
        />
      ) : (
        <Button variant="outline" alignSelf="flex-start" onClick={() => setIsShown(true)}>
          Show the alert again
        </Button>
      )}
    </Stack>
  );
}

/**
 * The two ends of the range: a title alone, then a glyph, a long description and an action passed
 * as a child.
 */
export function ComposedEmptyStates() {
  return (
    <Stack gap="6">
      <ComposedEmptyState title="No resources match your search" />
      <ComposedEmptyState
        icon={WarningIcon}
        title="Could not load the resources"
        description="The cluster did not answer in time. It may be restarting, or your network may have changed."
      >
        <Button variant="subtle">Retry</Button>
      </ComposedEmptyState>
    </Stack>
  );
}

/**
 * Each dialog is a component of its own, so opening one leaves the state of the others alone.
 */
export function ComposedDialogs() {
  return (
    <Stack direction="row" gap="3" wrap="wrap">
      <RequestDialog />
      <PromptDialog />
      <LongDialog />
    </Stack>
  );
}

/** Keeps what was typed while it is closed, and opens a second dialog above itself. */
function RequestDialog() {
  // The input is uncontrolled, so its text lives only in the DOM; without `unmountOnExit={false}`
  // it would go when the dialog closes. The second dialog is nested in the footer of the first and
  // has its own trigger, Submit. Neither dialog is given an `open` prop here.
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
        <ComposedAlert title="The request failed">
          <Text>
            Request{' '}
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
          <DialogBody>A dialog above a dialog dims the first one.</DialogBody>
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

/** Its owner holds the open state; only its buttons close it, and the approving one has the focus. */
function PromptDialog() {
  // The dialog gets no trigger, so this state is the only thing that opens it. Deny reaches it
  // through `onOpenChange`, whereas Approve sets it directly.
  const [isOpen, setIsOpen] = useState(false);
  // Filled once the button is mounted. That is why `initialFocusEl` is a function: it reads the
  // ref when the dialog asks for it, not during the render, when it may still be null.
  const approveButton = useRef<HTMLButtonElement>(null);
  return (
    <>
      <Button variant="outline" onClick={() => setIsOpen(true)}>
        Prompt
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
        <DialogBody>A press outside leaves this dialog open.</DialogBody>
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

/**
 * Thirty lines, enough to make the dialog scroll. The number runs from 1, as index 0 gives "1. A
 * long…", and keeps each line distinct, which matters because the lines serve as React keys.
 */
const releaseNotes = Array.from(
  { length: 30 },
  (_, index) => `${index + 1}. A long dialog scrolls in itself.`,
);

/**
 * Shows two things at once: a body longer than the window and a dialog without the dimmed layer
 * behind it.
 */
function LongDialog() {
  return (
    <ComposedDialog
      trigger={<Button variant="outline">Long text, no backdrop</Button>}
      hideBackdrop
      contentProps={{ maxWidth: 'md' }}
    >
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
