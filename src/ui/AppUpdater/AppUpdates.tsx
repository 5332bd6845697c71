import { useEffect } from 'react';
import { DialogConfirmation } from '#design/Dialog';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import { useAppContext } from '../hooks/useAppContext';
import { AppUpdateDetails } from './AppUpdateDetails';

/** Checks for updates whenever it opens. */
export default function AppUpdates({ hidden, onClose }: DialogViewProps<'app-updates'>) {
  const { mainProcessClient } = useAppContext();
  useEffect(() => void mainProcessClient.checkForAppUpdates(), [mainProcessClient]);
  return (
    <DialogConfirmation
      open={!hidden}
      onClose={onClose}
      keepInDOMAfterClose
      trapFocus
      dialogCss={{ width: '100%', maxWidth: 420 }}
    >
      <AppUpdateDetails onClose={onClose} />
    </DialogConfirmation>
  );
}
