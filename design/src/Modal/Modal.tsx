import type { CSSObject } from '@emotion/react';
import { useMergeRefs } from '@floating-ui/react';
import {
  type ComponentProps,
  type ReactElement,
  type Ref,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { createPortal } from 'react-dom';
import { styledWith } from '../styleProps';
import { onEscapeKey } from './escapeKey';
import { holdFocusIn } from './focusTrap';
import { useFocusRestoring } from './useFocusRestoring';

const StyledModal = styledWith('div')<{ isOpen: boolean; modalCss?: CSSObject }>(
  { position: 'fixed', inset: 0, zIndex: 1200 },
  ({ isOpen }) => !isOpen && { display: 'none' },
  ({ modalCss }) => modalCss,
);

const Backdrop = styledWith('div')<{ invisible?: boolean }>(
  { position: 'fixed', inset: 0, zIndex: -1, touchAction: 'none' },
  ({ invisible }) => ({ background: invisible ? 'transparent' : 'rgba(0, 0, 0, 0.5)' }),
);

export type BackdropProps = Omit<ComponentProps<typeof Backdrop>, 'onClick'>;

type CloseReason = 'backdropClick' | 'escapeKeyDown';

export interface ModalProps {
  open: boolean;
  /** Asks the owner to close the layer, which never closes by itself. */
  onClose?: (event: MouseEvent | KeyboardEvent, reason: CloseReason) => void;
  /** Called for every click on the backdrop, also for one that doesn't ask to close. */
  onBackdropClick?: (event: MouseEvent) => void;
  /** Called for every press of the Escape key, also for one that doesn't ask to close. */
  onEscapeKeyDown?: (event: KeyboardEvent) => void;
  disableBackdropClick?: boolean;
  disableEscapeKeyDown?: boolean;
  /** Leaves the focus where it is when the layer closes. */
  disableRestoreFocus?: boolean;
  hideBackdrop?: boolean;
  BackdropProps?: BackdropProps;
  /**
   * Keeps the keyboard's focus inside the layer. What opens above such a layer and wants the focus needs a trap, too.
   */
  trapFocus?: boolean;
  /** Hides the content of a closed layer instead of ending it, so that it reopens as it was left. */
  keepInDOMAfterClose?: boolean;
  modalCss?: CSSObject;
  modalRef?: Ref<HTMLDivElement>;
  children: ReactElement;
}

/** A layer above everything else in the window, on which all that floats is drawn. Layers can be stacked. */
export function Modal(props: ModalProps) {
  return props.open || props.keepInDOMAfterClose ? createPortal(<Layer {...props} />, document.body) : null;
}

function Layer({
  open,
  onClose,
  onBackdropClick,
  onEscapeKeyDown,
  disableBackdropClick = false,
  disableEscapeKeyDown = false,
  disableRestoreFocus = false,
  hideBackdrop = false,
  BackdropProps,
  trapFocus = false,
  modalCss,
  modalRef,
  children,
}: ModalProps) {
  const layer = useRef<HTMLDivElement>(null);
  const ref = useMergeRefs([layer, modalRef]);

  const handleEscapeKey = useEffectEvent((event: KeyboardEvent) => {
    onEscapeKeyDown?.(event);
    if (!disableEscapeKeyDown) onClose?.(event, 'escapeKeyDown');
  });
  useLayoutEffect(() => {
    if (!open) return;
    layer.current?.scrollTo(0, 0);
    return onEscapeKey(handleEscapeKey);
  }, [open]);

  useLayoutEffect(() => {
    if (open && trapFocus && layer.current) return holdFocusIn(layer.current);
  }, [open, trapFocus]);

  useFocusRestoring(open, disableRestoreFocus);

  function handleBackdropClick({ nativeEvent }: { nativeEvent: MouseEvent }) {
    onBackdropClick?.(nativeEvent);
    if (!disableBackdropClick) onClose?.(nativeEvent, 'backdropClick');
  }

  return (
    <StyledModal ref={ref} isOpen={open} modalCss={modalCss} onClick={(event) => event.stopPropagation()}>
      {!hideBackdrop && <Backdrop aria-hidden {...BackdropProps} onClick={handleBackdropClick} />}
      {children}
    </StyledModal>
  );
}
