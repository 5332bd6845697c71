import { type ComponentProps, useState } from 'react';
import { ButtonPrimary } from '#design/Button';
import { DialogContent, DialogFooter } from '#design/Dialog';
import { P, Text } from '#design/Text';
import { Toggle } from '#design/Toggle';
import { FieldInput } from '#shared/components/Field';
import type { DialogViewProps } from '../../frames/dialog/DialogViewProps';
import { HardwareKeyDialog } from './HardwareKeyDialog';
import { confirmedPinRule, confirmedPukRule, DEFAULT_PUK, newPinRule, pukRule } from './pinRules';

const noCodes = { newPin: '', confirmedPin: '', puk: '', newPuk: '', confirmedPuk: '' };

export default function ChangePin({ dialog, hidden }: DialogViewProps<'hardware-key-pin-change'>) {
  const { req, onSuccess, onCancel } = dialog;
  const [codes, setCodes] = useState(noCodes);
  const [isNewPuk, setIsNewPuk] = useState(false);
  const { newPin, newPuk, puk } = codes;

  const field = (name: keyof typeof noCodes): ComponentProps<typeof FieldInput> => ({
    type: 'password',
    value: codes[name],
    onChange: ({ target: { value } }) => setCodes((last) => ({ ...last, [name]: value })),
  });

  return (
    <HardwareKeyDialog
      proxyHostname={req.proxyHostname}
      hidden={hidden}
      onClose={onCancel}
      onSubmit={() => onSuccess({ pin: newPin, pukChanged: isNewPuk, puk: isNewPuk ? newPuk : puk })}
    >
      <DialogContent mb={4}>
        <P mb={3}>
          The default PIV PIN is not allowed.
          <br />
          Please set a new PIV PIN for your hardware key before proceeding. Both the PIN and PUK must be 6–8
          characters long.
        </P>
        <FieldInput label="New PIV PIN" rule={newPinRule()} autoFocus {...field('newPin')} />
        <FieldInput label="Confirm New PIV PIN" rule={confirmedPinRule(newPin)} {...field('confirmedPin')} />
        <P my={3}>
          To change the PIN, please provide your PUK code.
          <br />
          For security purposes, the default PUK ({DEFAULT_PUK}) cannot be used. If you haven't changed your
          PUK yet, you'll need to update it now.
        </P>
        <Toggle isToggled={isNewPuk} onToggle={() => setIsNewPuk(!isNewPuk)}>
          <Text ml={2}>Set up new PUK</Text>
        </Toggle>
        {isNewPuk ? (
          <>
            <FieldInput label="New PUK" rule={pukRule('New PUK')} mt={3} {...field('newPuk')} />
            <FieldInput label="Confirm New PUK" rule={confirmedPukRule(newPuk)} {...field('confirmedPuk')} />
          </>
        ) : (
          <FieldInput label="PUK" rule={pukRule('PUK')} mt={3} {...field('puk')} />
        )}
      </DialogContent>
      <DialogFooter>
        <ButtonPrimary type="submit">Continue</ButtonPrimary>
      </DialogFooter>
    </HardwareKeyDialog>
  );
}
