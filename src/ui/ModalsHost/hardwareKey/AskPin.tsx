import { useState } from 'react';
import { ButtonPrimary } from '#design/Button';
import { DialogContent, DialogFooter } from '#design/Dialog';
import { FieldInput } from '#shared/components/Field';
import { requiredField } from '#shared/components/Validation';
import type { DialogViewProps } from '../../frames/dialog/DialogViewProps';
import { HardwareKeyDialog, KeyUse } from './HardwareKeyDialog';

export default function AskPin({ dialog, hidden }: DialogViewProps<'hardware-key-pin'>) {
  const { req, onSuccess, onCancel } = dialog;
  const [pin, setPin] = useState('');
  return (
    <HardwareKeyDialog
      proxyHostname={req.proxyHostname}
      hidden={hidden}
      onClose={onCancel}
      onSubmit={() => onSuccess(pin)}
    >
      <DialogContent mb={4}>
        <KeyUse request="Enter your YubiKey PIV PIN to continue" command={req.command} />
        <FieldInput
          label="PIV PIN"
          type="password"
          placeholder="123 456"
          rule={req.pinOptional ? undefined : requiredField('PIV PIN is required')}
          helperText={req.pinOptional ? 'To change the default PIN, leave the field blank.' : undefined}
          autoFocus
          value={pin}
          onChange={(event) => setPin(event.target.value)}
          mt={3}
          mb={0}
        />
      </DialogContent>
      <DialogFooter>
        <ButtonPrimary type="submit">Continue</ButtonPrimary>
      </DialogFooter>
    </HardwareKeyDialog>
  );
}
