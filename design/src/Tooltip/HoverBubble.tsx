import {
  arrow,
  autoUpdate,
  FloatingArrow,
  flip,
  offset as offsetBy,
  type Placement,
  shift,
  useFloating,
  useTransitionStyles,
} from '@floating-ui/react';
import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { createPortal } from 'react-dom';
import { onEscapeKey } from '../Modal';
import { styledWith } from '../styleProps';
import { oppositeSide } from '../system/sides';
import { theme } from '../theme';
import { BubbleText, bubbleStyle } from './bubble';

const StyledTooltip = styledWith('div')(bubbleStyle, {
  maxWidth: 350,
  borderRadius: theme.radii[2],
  filter: 'drop-shadow(0 1px 2px rgba(0, 0, 0, 0.15))',
});

interface HoverBubbleProps {
  id: string;
  open: boolean;
  onClose: () => void;
  reference: Element;
  placement: Placement;
  offset: number;
  disableFlip: boolean;
  disableTransitions: boolean;
  portalRoot: Element;
  children: ReactNode;
}

/** The bubble of a tooltip, which follows the widget that it explains. */
export function HoverBubble({
  id,
  open,
  onClose,
  reference,
  placement,
  offset,
  disableFlip,
  disableTransitions,
  portalRoot,
  children,
}: HoverBubbleProps) {
  const arrowRef = useRef<SVGSVGElement>(null);
  const { refs, context, floatingStyles } = useFloating({
    open,
    placement,
    strategy: 'fixed',
    elements: { reference },
    middleware: [
      offsetBy(offset),
      !disableFlip && flip(),
      shift({ padding: 8 }),
      arrow({ element: arrowRef }),
    ],
    whileElementsMounted: autoUpdate,
  });
  const { isMounted, styles } = useTransitionStyles(context, {
    duration: disableTransitions ? 0 : 100,
    initial: { opacity: 0, transform: 'scale(0.96)' },
    common: ({ side }) => ({ transformOrigin: oppositeSide[side] }),
  });

  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (!open) return;
    const handlePress = ({ target }: Event) => {
      if (!(target instanceof Node && reference.contains(target))) close();
    };
    document.addEventListener('pointerdown', handlePress, { capture: true });
    const stopListening = onEscapeKey(() => close());
    return () => {
      document.removeEventListener('pointerdown', handlePress, { capture: true });
      stopListening();
    };
  }, [open, reference]);

  if (!isMounted) return null;
  return createPortal(
    <div ref={refs.setFloating} style={{ ...floatingStyles, zIndex: 1500, pointerEvents: 'none' }}>
      <StyledTooltip id={id} role="tooltip" style={styles}>
        <FloatingArrow ref={arrowRef} context={context} fill={theme.colors.tooltip.background} />
        <BubbleText>{children}</BubbleText>
      </StyledTooltip>
    </div>,
    portalRoot,
  );
}
