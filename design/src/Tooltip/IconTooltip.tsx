import {
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  type SyntheticEvent,
  useId,
  useState,
} from 'react';
import { Info, Warning, WarningCircle } from '../Icon';
import { type Origin, Popover } from '../Popover';
import { styledWith } from '../styleProps';
import type { Side } from '../system/sides';
import { theme } from '../theme';
import { BubbleText, bubbleStyle } from './bubble';

const kinds = {
  info: { icon: Info, label: 'Information', color: undefined },
  warning: { icon: Warning, label: 'Warning', color: 'interactive.solid.alert.default' },
  error: { icon: WarningCircle, label: 'Error', color: 'interactive.solid.danger.default' },
};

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

const GlyphPlace = styledWith('span')({
  display: 'inline-flex',
  alignItems: 'center',
  height: 18,
  verticalAlign: 'middle',
  '&:hover': { cursor: 'pointer' },
  '&:focus-visible': { borderRadius: theme.radii[1], outline: '1px solid', outlineOffset: 1 },
});

const GlyphBox = styledWith('span')({
  display: 'inline-flex',
  alignItems: 'center',
  justifyContent: 'center',
  width: 18,
  height: 18,
});

interface IconTooltipProps {
  kind?: keyof typeof kinds;
  /** What opens the bubble: pointing at the glyph, or a click on it. */
  trigger?: 'hover' | 'click';
  /** Where the bubble lies. */
  position?: Side;
  /** Leaves a bubble that pointing opened until the next click, so that its links can be reached. */
  sticky?: boolean;
  /** Of the bubble's text, in pixels. */
  maxWidth?: number;
  muteIconColor?: boolean;
  children?: ReactNode;
}

/**
 * A glyph within a text or beside a label that explains more in a bubble. With the keyboard a bubble that passes by
 * opens as soon as its glyph has the focus, one that stays open with Enter.
 */
export function IconTooltip({
  kind = 'info',
  trigger = 'hover',
  position = 'bottom',
  sticky = false,
  maxWidth = 350,
  muteIconColor = false,
  children,
}: IconTooltipProps) {
  const textId = useId();
  const [anchor, setAnchor] = useState<Element | null>(null);
  const { icon: KindGlyph, label, color } = kinds[kind];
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
      }
    : {
        [trigger === 'hover' ? 'onMouseEnter' : 'onClick']: open,
        onKeyDown: (event: KeyboardEvent) => event.key === 'Enter' && open(event),
      };

  return (
    <>
      <GlyphPlace
        role="graphics-symbol"
        aria-label={label}
        aria-describedby={textId}
        tabIndex={0}
        {...triggers}
      >
        <GlyphBox>
          <KindGlyph size="medium" color={muteIconColor ? 'text.disabled' : color} />
        </GlyphBox>
      </GlyphPlace>
      <Popover
        open={anchor !== null}
        onClose={close}
        anchorEl={anchor}
        anchorOrigin={anchorOrigin}
        transformOrigin={transformOrigin}
        arrow
        popoverMargin={4}
        popoverCss={bubbleStyle}
        modalCss={passesBy ? { pointerEvents: 'none' } : undefined}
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
