import type { ComponentProps } from 'react';
import { focusRing } from '#design/focusRing';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const { solid } = theme.colors.interactive;

/** The strip at the right edge of a card that warns. */
const WarningRightEdgeBadgeIcon = styledWith('button')<{ isOpen: boolean }>(
  {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 32,
    height: '100%',
    padding: 0,
    border: 'none',
    background: 'none',
    lineHeight: 0,
    // Forced colours could make the strip black, like its glyph.
    forcedColorAdjust: 'none',
    cursor: 'pointer',
    transition: 'color 150ms',
    '&:focus-visible': { ...focusRing, borderRadius: theme.radii[2] },
  },
  ({ isOpen }) => ({
    color: isOpen ? solid.alert.active : solid.alert.default,
    '*:hover > &': { color: solid.alert.hover },
  }),
);

export function WarningRightEdgeBadge(props: ComponentProps<typeof WarningRightEdgeBadgeIcon>) {
  return (
    <WarningRightEdgeBadgeIcon type="button" {...props}>
      <WarningRightEdgeBadgeSvg />
    </WarningRightEdgeBadgeIcon>
  );
}

/** Stretches to any height. Its inner ends, at the top and at the bottom, continue the card's border. */
export function WarningRightEdgeBadgeSvg() {
  return (
    <svg width="32" height="100%" viewBox="0 0 32 102" preserveAspectRatio="none" aria-hidden>
      <path
        fill="currentColor"
        d="M0 0H24a8 8 0 0 1 8 8V94a8 8 0 0 1-8 8H0v-2a6 6 0 0 0 6-6V8a6 6 0 0 0-6-6Z"
      />
      <path
        fill="none"
        stroke="black"
        strokeWidth="1.3"
        strokeLinecap="round"
        strokeLinejoin="round"
        d="M19 45 25.4 56.5H12.6ZM19 49.3v3M19 54.3v.1"
      />
    </svg>
  );
}
