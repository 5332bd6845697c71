import { Portal } from '@chakra-ui/react';
import { isValidElement, type ReactNode, type Ref, useState } from 'react';
import {
  DialogBackdrop,
  type DialogBackdropProps,
  DialogContent,
  type DialogContentProps,
  DialogPositioner,
  DialogRoot,
  type DialogRootProps,
  DialogTrigger,
} from './Dialog';

interface ComposedDialogProps extends DialogRootProps {
  /** One element that opens the dialog when activated. A text or a list draws nothing. */
  trigger?: ReactNode;
  hideBackdrop?: boolean;
  backdropProps?: DialogBackdropProps;
  /** Inputs of the content box, such as its width. */
  contentProps?: DialogContentProps;
  /** Receives the content box. */
  ref?: Ref<HTMLDivElement>;
}

/** A modal dialog. Its children are the header, the body and the footer, made of the parts in `./Dialog`. */
export function ComposedDialog({
  trigger,
  hideBackdrop = false,
  backdropProps,
  contentProps,
  skipAnimationOnMount = false,
  ref,
  children,
  ...root
}: ComposedDialogProps) {
  // The headless dialog marks its parts as open from the first draw on, which starts their fade all the same.
  const isOpenAtFirst = root.open ?? root.defaultOpen ?? false;
  const [isWithoutFade, setIsWithoutFade] = useState(skipAnimationOnMount && isOpenAtFirst);
  const opening = isWithoutFade ? { animation: 'none' } : undefined;

  function onExitComplete() {
    setIsWithoutFade(false);
    root.onExitComplete?.();
  }

  // The page behind is out of reach anyway; locking its scroll position would style all of it again.
  return (
    <DialogRoot preventScroll={false} {...root} onExitComplete={onExitComplete}>
      {isValidElement(trigger) && <DialogTrigger asChild>{trigger}</DialogTrigger>}
      <Portal>
        {!hideBackdrop && <DialogBackdrop _open={opening} {...backdropProps} />}
        <DialogPositioner>
          <DialogContent ref={ref} _open={opening} {...contentProps}>
            {children}
          </DialogContent>
        </DialogPositioner>
      </Portal>
    </DialogRoot>
  );
}
