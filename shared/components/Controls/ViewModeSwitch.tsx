import type { ReactNode } from 'react';
import { focusRing } from '#design/focusRing';
import { Rows, SquaresFour } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { HoverTooltip } from '#design/Tooltip';
import { theme } from '#design/theme';
import { ViewMode } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';

const { colors, radii } = theme;

const Frame = styledWith('div')({
  display: 'flex',
  boxSizing: 'border-box',
  height: 22,
  border: `1px solid ${colors.spotBackground[2]}`,
  borderRadius: radii[2],
  overflow: 'hidden',
});

const Choice = styledWith('button')({
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  width: 22,
  padding: 0,
  border: 'none',
  background: 'none',
  color: colors.text.muted,
  cursor: 'pointer',
  '&:hover': { background: colors.spotBackground[0], color: colors.text.main },
  '&:focus-visible': { ...focusRing, outlineOffset: -2, borderRadius: radii[2] },
  '&[aria-checked=true]': { background: colors.spotBackground[1], color: colors.text.main },
});

interface ViewModeSwitchProps {
  currentViewMode: ViewMode;
  setCurrentViewMode(viewMode: ViewMode): void;
}

/** Switches a list between cards and rows. */
export function ViewModeSwitch({ currentViewMode, setCurrentViewMode }: ViewModeSwitchProps) {
  const choice = (viewMode: ViewMode, name: string, glyph: ReactNode) => (
    <HoverTooltip tipContent={name}>
      <Choice
        type="button"
        role="radio"
        aria-label={name}
        aria-checked={viewMode === currentViewMode}
        onClick={() => setCurrentViewMode(viewMode)}
      >
        {glyph}
      </Choice>
    </HoverTooltip>
  );
  return (
    <Frame role="radiogroup" aria-label="View Mode Switch">
      {choice(ViewMode.CARD, 'Card View', <SquaresFour size={14} />)}
      {choice(ViewMode.LIST, 'List View', <Rows size={14} />)}
    </Frame>
  );
}
