import { useEffect } from 'react';
import { DialogConfirmation } from '#design/Dialog';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import { AppUpdateDetails } from './AppUpdateDetails';
import { useAppUpdates } from './useAppUpdates';

/** Checks for updates whenever it opens. */
export default function AppUpdates({ hidden, onClose }: DialogViewProps<'app-updates'>) {
  const updates = useAppUpdates();
  const { checkForAppUpdates } = updates;
  useEffect(() => void checkForAppUpdates(), [checkForAppUpdates]);
  return (
    <DialogConfirmation
      open={!hidden}
      onClose={onClose}
      keepInDOMAfterClose
      trapFocus
      dialogCss={{ width: '100%', maxWidth: 420 }}
    >
      <AppUpdateDetails {...updates} onClose={onClose} />
    </DialogConfirmation>
  );
}
