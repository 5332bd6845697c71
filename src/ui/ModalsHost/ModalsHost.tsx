import { type ComponentType, Suspense, useDeferredValue } from 'react';
import { useStore } from '#shared/hooks/useStore';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import { useAppContext } from '../hooks/useAppContext';
import type { ModalDialog } from '../services/dialogs/dialog';
import { DialogToCome } from './DialogToCome';
import { dialogViews } from './dialogViews';
import { withClosingCallbacks } from './withClosingCallbacks';

/** Draws all open dialogs, of which the newest important one, or else the regular one, is seen. */
export function ModalsHost() {
  // What is shown stays until the view of the next dialog is loaded, and so does the focus, which comes back to it.
  const { regular, important } = useDeferredValue(useStore(useAppContext().modalsService).state);
  return (
    <Suspense>
      {regular && <DialogView key={regular.id} {...regular} hidden={important.length > 0} />}
      {important.map(({ id, dialog, close }, index) => (
        <DialogView key={id} dialog={dialog} close={close} hidden={index < important.length - 1} />
      ))}
    </Suspense>
  );
}

type DialogProps = { dialog: ModalDialog; close(): void; hidden: boolean };

function DialogView({ dialog, close, hidden }: DialogProps) {
  // The table gives the view of this very kind.
  const View = dialogViews[dialog.kind] as ComponentType<DialogViewProps<never>> | undefined;
  const answering = withClosingCallbacks(dialog, close);
  if (!View) return <DialogToCome hidden={hidden} onClose={answering.onCancel ?? close} />;
  return <View dialog={answering as never} onClose={close} hidden={hidden} />;
}
