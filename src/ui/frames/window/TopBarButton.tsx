import type { ComponentProps } from 'react';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const { colors, radii, space } = theme;

const StyledButton = styledWith('button')<{ isOpened: boolean }>(
  {
    boxSizing: 'border-box',
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space[1],
    height: '100%',
    padding: `0 ${space[2]}px`,
    border: '1px solid transparent',
    borderRadius: radii[2],
    background: 'none',
    color: colors.text.main,
    font: 'inherit',
    cursor: 'pointer',
    '&:hover': { background: colors.interactive.tonal.neutral[0] },
    '&:focus-visible': { borderColor: colors.text.muted },
  },
  ({ isOpened }) => isOpened && { borderColor: colors.buttons.border.border },
);

interface TopBarButtonProps extends ComponentProps<typeof StyledButton> {
  /** Whether the popover of this button is shown. */
  isOpened: boolean;
}

/** Opens a popover of the top bar, and is outlined as long as that is open. */
export function TopBarButton(props: TopBarButtonProps) {
  return <StyledButton type="button" aria-expanded={props.isOpened} {...props} />;
}
