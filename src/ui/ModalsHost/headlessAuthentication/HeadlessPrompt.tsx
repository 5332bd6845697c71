import { Button, Code, Text } from '@chakra-ui/react';
import { useRef } from 'react';
import { type RootClusterUri, routing } from '#common/uri/routing';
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
import type { Attempt } from '#shared/libs/attempt';
import { SecurityKey } from '../../frames/dialog/SecurityKey';
import { Waiting } from '../../frames/dialog/Waiting';

interface HeadlessPromptProps {
  rootClusterUri: RootClusterUri;
  headlessAuthenticationId: string;
  clientIp: string;
  /** Whether the request is approved, but the user has yet to confirm that with the security key. */
  waitForMfa: boolean;
  updateAttempt: Attempt<void>;
  hidden: boolean;
  onApprove(): void;
  onReject(): void;
  onCancel(): void;
}

export function HeadlessPrompt({
  rootClusterUri,
  headlessAuthenticationId,
  clientIp,
  waitForMfa,
  updateAttempt,
  hidden,
  onApprove,
  onReject,
  onCancel,
}: HeadlessPromptProps) {
  const approveButton = useRef<HTMLButtonElement>(null);
  return (
    <ComposedDialog
      open={!hidden}
      onOpenChange={onCancel}
      closeOnInteractOutside={false}
      unmountOnExit={false}
      skipAnimationOnMount
      initialFocusEl={() => approveButton.current}
      contentProps={{ maxWidth: 540 }}
    >
      <DialogHeader>
        <DialogTitle>{waitForMfa ? 'Verify your identity' : 'Headless authentication'}</DialogTitle>
        <DialogCloseTrigger>
          <CloseButton />
        </DialogCloseTrigger>
      </DialogHeader>
      <DialogBody gap="3">
        {updateAttempt.status === 'error' && (
          <ComposedAlert title="Could not update the request" description={updateAttempt.statusText} />
        )}
        <Text>
          Someone initiated a one-time zeq command on <b>{routing.parseClusterName(rootClusterUri)}</b> from{' '}
          <b>{clientIp}</b>.
        </Text>
        <Text>Confirm the Request ID below matches the one shown by zeq:</Text>
        <Code variant="outline" overflowWrap="anywhere">
          {headlessAuthenticationId}
        </Code>
        <Text>
          If you didn't start this request or the ID doesn't match, click Reject and contact your
          administrator.
        </Text>
        {waitForMfa && (
          <>
            <SecurityKey />
            <Waiting>Insert your security key and tap it.</Waiting>
          </>
        )}
      </DialogBody>
      <DialogFooter>
        {waitForMfa && (
          <Button variant="subtle" onClick={onCancel}>
            Cancel
          </Button>
        )}
        <Button variant="subtle" onClick={onReject}>
          Reject
        </Button>
        {!waitForMfa && (
          <Button ref={approveButton} onClick={onApprove}>
            Approve
          </Button>
        )}
      </DialogFooter>
    </ComposedDialog>
  );
}
