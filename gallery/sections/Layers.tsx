import { Button } from '@chakra-ui/react';
import { useRef, useState } from 'react';
import { ButtonBorder, ButtonPrimary } from '#design/Button';
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '#design/Dialog';
import { Flex } from '#design/Flex';
import { Input } from '#design/Input';
import { LabelInput } from '#design/LabelInput';
import { ButtonWithMenu, MenuItem } from '#design/Menu';
import { ToastLayer } from '#design/Modal';
import { ComposedDialog } from '#design/system/components/ComposedDialog';
import {
  DialogTitle as ComposedTitle,
  DialogBody,
  DialogFooter as PromptFooter,
  DialogHeader as PromptHeader,
} from '#design/system/components/Dialog';
import { LazySystemProvider } from '#design/system/LazySystemProvider';
import { Text } from '#design/Text';
import { IconTooltip } from '#design/Tooltip';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Layers',
  group: 'Floating widgets',
  Component: () => (
    <Example
      title="Everything at once"
      note="Open the menu of the dialog and press Retry: the prompt that opens takes the focus, and gives it back when it closes."
    >
      <LazySystemProvider>
        <LoginAndPrompt name="The prompt covers the dialog" />
        <LoginAndPrompt name="The prompt takes the dialog's place" isDialogHidden />
      </LazySystemProvider>
    </Example>
  ),
};

function LoginAndPrompt({ name, isDialogHidden = false }: { name: string; isDialogHidden?: boolean }) {
  const [isDialogOpen, setIsDialogOpen] = useState(false);
  const [isPromptOpen, setIsPromptOpen] = useState(false);
  const [retries, setRetries] = useState(0);

  function retry() {
    setRetries(retries + 1);
    setIsPromptOpen(true);
  }

  return (
    <>
      <ButtonBorder onClick={() => setIsDialogOpen(true)}>{name}</ButtonBorder>
      <Dialog open={isDialogOpen && !(isDialogHidden && isPromptOpen)} trapFocus keepInDOMAfterClose>
        <DialogHeader>
          <DialogTitle>Log in to north.example</DialogTitle>
        </DialogHeader>
        <DialogContent>
          <LabelInput htmlFor={name}>User name</LabelInput>
          <Input id={name} />
        </DialogContent>
        <DialogFooter>
          <Flex gap={3}>
            <ButtonPrimary onClick={() => setIsDialogOpen(false)}>Continue</ButtonPrimary>
            <UsageMenu text="Other ways" />
          </Flex>
        </DialogFooter>
      </Dialog>
      {isPromptOpen && <Prompt onClose={() => setIsPromptOpen(false)} />}
      {isDialogOpen && (
        <ToastLayer>
          <Flex
            position="absolute"
            right={12}
            bottom={16}
            p={3}
            gap={3}
            bg="levels.elevated"
            borderRadius={2}
          >
            <Text>Retries: {retries}</Text>
            <ButtonBorder onClick={retry}>Retry</ButtonBorder>
          </Flex>
        </ToastLayer>
      )}
    </>
  );
}

function Prompt({ onClose }: { onClose: () => void }) {
  const approveButton = useRef<HTMLButtonElement>(null);
  return (
    <ComposedDialog open onOpenChange={onClose} initialFocusEl={() => approveButton.current}>
      <PromptHeader>
        <ComposedTitle>Headless authentication</ComposedTitle>
      </PromptHeader>
      <DialogBody>
        <Flex alignItems="center" gap={1}>
          Someone wants to log in.
          <IconTooltip trigger="click">With a command that was started elsewhere.</IconTooltip>
        </Flex>
      </DialogBody>
      <PromptFooter>
        <UsageMenu text="Details" />
        <Button ref={approveButton} onClick={onClose}>
          Approve
        </Button>
      </PromptFooter>
    </ComposedDialog>
  );
}

function UsageMenu({ text }: { text: string }) {
  const [uses, setUses] = useState(0);
  return (
    <ButtonWithMenu text={`${text}: ${uses}`}>
      <MenuItem onClick={() => setUses(uses + 1)}>{text} of this kind</MenuItem>
    </ButtonWithMenu>
  );
}
