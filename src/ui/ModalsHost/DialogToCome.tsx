import { ButtonSecondary } from '#design/Button';
import { DialogConfirmation, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '#design/Dialog';

type Props = { hidden: boolean; onClose(): void };

/** Says so where a dialog has no view yet. */
export function DialogToCome({ hidden, onClose }: Props) {
  return (
    <DialogConfirmation open={!hidden} onClose={onClose} keepInDOMAfterClose>
      <DialogHeader>
        <DialogTitle>Still to come</DialogTitle>
      </DialogHeader>
      <DialogContent>This version of Varnek Lumio can't do that yet.</DialogContent>
      <DialogFooter>
        <ButtonSecondary onClick={onClose}>Close</ButtonSecondary>
      </DialogFooter>
    </DialogConfirmation>
  );
}
