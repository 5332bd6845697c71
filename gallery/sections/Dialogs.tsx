import { useState } from 'react';
import { ButtonBorder, ButtonIcon, ButtonPrimary, ButtonSecondary, ButtonText } from '#design/Button';
import {
  Dialog,
  DialogConfirmation,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '#design/Dialog';
import { Flex } from '#design/Flex';
import { Cross } from '#design/Icon';
import { Input } from '#design/Input';
import { LabelInput } from '#design/LabelInput';
import { ButtonWithMenu, MenuItem } from '#design/Menu';
import { P2 } from '#design/Text';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Dialogs',
  group: 'Floating widgets',
  Component: () => (
    <>
      <Example
        title="Dialog"
        note="Only its own buttons close it. This one traps the focus and keeps what was typed."
      >
        <LoginDialog />
      </Example>
      <Example title="Confirmation" note="The Escape key closes it, too.">
        <DisconnectDialog />
      </Example>
    </>
  ),
};

function LoginDialog() {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <ButtonBorder onClick={() => setIsOpen(true)}>Log in</ButtonBorder>
      <Dialog open={isOpen} trapFocus keepInDOMAfterClose dialogCss={{ width: 400 }}>
        <DialogHeader justifyContent="space-between">
          <DialogTitle>Log in to north.example</DialogTitle>
          <ButtonIcon title="Close" onClick={close}>
            <Cross />
          </ButtonIcon>
        </DialogHeader>
        <DialogContent>
          <LabelInput htmlFor="dialog-user">User name</LabelInput>
          <Input id="dialog-user" />
        </DialogContent>
        <DialogFooter>
          <Flex gap={3}>
            <ButtonPrimary onClick={close}>Continue</ButtonPrimary>
            <DisconnectDialog />
          </Flex>
        </DialogFooter>
      </Dialog>
    </>
  );
}

function DisconnectDialog() {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <ButtonSecondary onClick={() => setIsOpen(true)}>Forget this cluster</ButtonSecondary>
      <DialogConfirmation open={isOpen} onClose={close} trapFocus dialogCss={{ maxWidth: 400 }}>
        <DialogHeader>
          <DialogTitle>Forget north.example?</DialogTitle>
        </DialogHeader>
        <DialogContent>
          <P2>Its open tabs close, and you have to log in again to come back.</P2>
        </DialogContent>
        <DialogFooter>
          <Flex gap={3}>
            <ButtonWithMenu text="Forget" intent="danger" onClick={close}>
              <MenuItem onClick={close}>Forget, but keep its tabs</MenuItem>
            </ButtonWithMenu>
            <ButtonText onClick={close}>Cancel</ButtonText>
          </Flex>
        </DialogFooter>
      </DialogConfirmation>
    </>
  );
}
