import {
  type ComponentProps,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type SyntheticEvent,
  useId,
  useState,
} from 'react';
import { type Origin, Popover } from '../Popover';
import type { Side } from '../system/sides';
import { BubbleText, bubbleStyle } from './bubble';
import { TooltipGlyph } from './TooltipGlyph';

/** The point on the glyph and the point on the bubble that meet. */
const origins: Record<Side, [anchorOrigin: Origin, transformOrigin: Origin]> = {
  top: [
    { vertical: 'top', horizontal: 'center' },
    { vertical: 'bottom', horizontal: 'center' },
  ],
  right: [
    { vertical: 'center', horizontal: 'right' },
    { vertical: 'center', horizontal: 'left' },
  ],
  bottom: [
    { vertical: 'bottom', horizontal: 'center' },
    { vertical: 'top', horizontal: 'center' },
  ],
  left: [
    { vertical: 'center', horizontal: 'left' },
    { vertical: 'center', horizontal: 'right' },
  ],
};

interface IconTooltipProps extends Pick<ComponentProps<typeof TooltipGlyph>, 'kind' | 'muteIconColor'> {
  /** What opens the bubble: pointing at the glyph, or a click on it. */
  trigger?: 'hover' | 'click';
  /** Where the bubble lies. */
  position?: Side;
  /** Leaves a bubble that pointing opened until the next click, so that its links can be reached. */
  sticky?: boolean;
  /** Of the bubble's text, in pixels. */
  maxWidth?: number;
  children?: ReactNode;
}

/**
 * A glyph within a text or beside a label that explains more in a bubble. With the keyboard a bubble that passes by
 * opens as soon as its glyph has the focus, one that stays open with Enter.
 */
export function IconTooltip({
  kind,
  trigger = 'hover',
  position = 'bottom',
  sticky = false,
  maxWidth = 350,
  muteIconColor,
  children,
}: IconTooltipProps) {
  const textId = useId();
  const [anchor, setAnchor] = useState<Element | null>(null);
  const [anchorOrigin, transformOrigin] = origins[position];
  const passesBy = trigger === 'hover' && !sticky;

  const open = ({ currentTarget }: SyntheticEvent) => setAnchor(currentTarget);
  const close = () => setAnchor(null);
  const triggers = passesBy
    ? {
        onMouseEnter: open,
        onMouseLeave: close,
        onFocus: (event: FocusEvent) => event.currentTarget.matches(':focus-visible') && open(event),
        onBlur: close,
        // Within a label it would lead to the field, and a finger would never see the bubble.
        onClick: (event: MouseEvent) => event.preventDefault(),
      }
    : {
        [trigger === 'hover' ? 'onMouseEnter' : 'onClick']: open,
        onKeyDown: (event: KeyboardEvent) => event.key === 'Enter' && open(event),
      };

  return (
    <>
      <TooltipGlyph kind={kind} muteIconColor={muteIconColor} aria-describedby={textId} {...triggers} />
      <Popover
        open={anchor !== null}
        onClose={close}
        anchorEl={anchor}
        anchorOrigin={anchorOrigin}
        transformOrigin={transformOrigin}
        arrow
        popoverMargin={4}
        popoverCss={{ ...bubbleStyle, pointerEvents: passesBy ? 'none' : 'auto' }}
        hideBackdrop={passesBy}
        disableRestoreFocus={passesBy}
        trapFocus={!passesBy}
        // A closed bubble still describes its glyph.
        keepInDOMAfterClose
      >
        <BubbleText id={textId} maxWidth={maxWidth}>
          {children}
        </BubbleText>
      </Popover>
    </>
  );
}
