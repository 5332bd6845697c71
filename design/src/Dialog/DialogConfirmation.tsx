import { Dialog, type DialogProps } from './Dialog';

type DialogConfirmationProps = Pick<
  DialogProps,
  'open' | 'onClose' | 'initialFocusEl' | 'keepInDOMAfterClose' | 'trapFocus' | 'dialogCss' | 'children'
>;

/** A dialog that the Escape key closes. */
export function DialogConfirmation(props: DialogConfirmationProps) {
  return <Dialog disableEscapeKeyDown={false} {...props} />;
}
