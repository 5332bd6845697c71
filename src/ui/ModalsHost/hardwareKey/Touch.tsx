import { DialogContent } from '#design/Dialog';
import { LinearProgress } from '#shared/components/LinearProgress';
import type { DialogViewProps } from '../../frames/dialog/DialogViewProps';
import { SecurityKey } from '../../frames/dialog/SecurityKey';
import { HardwareKeyDialog, KeyUse } from './HardwareKeyDialog';

/** Stays open until the daemon has detected the touch. */
export default function Touch({ dialog: { req, onCancel }, hidden }: DialogViewProps<'hardware-key-touch'>) {
  return (
    <HardwareKeyDialog proxyHostname={req.proxyHostname} hidden={hidden} onClose={onCancel}>
      <DialogContent mb={0} gap={4}>
        <div>
          <KeyUse request="Touch your YubiKey to continue" command={req.command} />
        </div>
        <SecurityKey />
        <LinearProgress absolute={false} transparentBackground />
      </DialogContent>
    </HardwareKeyDialog>
  );
}
