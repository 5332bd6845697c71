import { ButtonWarning } from '#design/Button';
import { DialogContent, DialogFooter } from '#design/Dialog';
import { P } from '#design/Text';
import type { DialogViewProps } from '../frames/dialog/DialogViewProps';
import { FormDialog } from '../frames/dialog/FormDialog';

export default function ChangeAccessRequestKind({
  dialog,
  hidden,
}: DialogViewProps<'change-access-request-kind'>) {
  const { onConfirm, onCancel } = dialog;
  return (
    <FormDialog
      hidden={hidden}
      title="Replace selected resources?"
      maxWidth={400}
      onClose={onCancel}
      onSubmit={onConfirm}
    >
      <DialogContent>
        <P>
          Resource Access Request cannot be combined with Role Access Request. The current items will be
          cleared.
        </P>
        <P>Do you want to continue?</P>
      </DialogContent>
      <DialogFooter>
        <ButtonWarning type="submit" size="large" block>
          Continue
        </ButtonWarning>
      </DialogFooter>
    </FormDialog>
  );
}
