import {
  DialogCloseTrigger as CloseTrigger,
  type DialogCloseTriggerProps as CloseTriggerProps,
} from '@chakra-ui/react';
import type { ReactElement } from 'react';

export {
  DialogBackdrop,
  type DialogBackdropProps,
  DialogBody,
  DialogContent,
  type DialogContentProps,
  DialogFooter,
  DialogHeader,
  DialogPositioner,
  DialogRoot,
  type DialogRootProps,
  DialogTitle,
  DialogTrigger,
} from '@chakra-ui/react';

interface DialogCloseTriggerProps extends Omit<CloseTriggerProps, 'asChild' | 'children'> {
  children: ReactElement;
}

/**
 * Makes the widget that it wraps close the dialog. It sits in the top corner of the content box; with `unstyled`
 * it stays where it is drawn, such as among the buttons of the footer.
 */
export function DialogCloseTrigger(props: DialogCloseTriggerProps) {
  return <CloseTrigger asChild {...props} />;
}
