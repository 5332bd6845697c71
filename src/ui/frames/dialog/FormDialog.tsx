import type { ReactNode } from 'react';
import { ButtonIcon } from '#design/Button';
import { DialogConfirmation, DialogHeader, DialogTitle } from '#design/Dialog';
import { Cross } from '#design/Icon';
import { ValidatedForm } from '#shared/components/Validation';

interface FormDialogProps {
  /** A hidden dialog keeps what was typed. */
  hidden: boolean;
  title: ReactNode;
  maxWidth: number;
  /** Called by the cross in the title, and by the Escape key. */
  onClose(): void;
  isCloseDisabled?: boolean;
  /** Called once all fields are valid. */
  onSubmit?(): void;
  /** The dialog's content and footer. */
  children: ReactNode;
}

/** A dialog that asks one question, as a form: the Enter key in a field answers it. */
export function FormDialog({
  hidden,
  title,
  maxWidth,
  onClose,
  isCloseDisabled,
  onSubmit,
  children,
}: FormDialogProps) {
  return (
    <DialogConfirmation
      open={!hidden}
      onClose={() => onClose()}
      keepInDOMAfterClose
      trapFocus
      dialogCss={{ width: '100%', maxWidth }}
    >
      <ValidatedForm onSubmit={onSubmit}>
        <DialogHeader justifyContent="space-between" gap={2}>
          <DialogTitle>{title}</DialogTitle>
          <ButtonIcon title="Close" onClick={onClose} disabled={isCloseDisabled}>
            <Cross size="small" />
          </ButtonIcon>
        </DialogHeader>
        {children}
      </ValidatedForm>
    </DialogConfirmation>
  );
}
