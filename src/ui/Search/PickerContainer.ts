import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** Floats over the bar, which it covers, with the text field at its top. */
export const PickerContainer = styledWith('div')({
  position: 'fixed',
  top: theme.space[2] - 1,
  left: '50%',
  zIndex: 1000,
  display: 'flex',
  flexDirection: 'column',
  boxSizing: 'border-box',
  width: '76%',
  maxWidth: 660,
  maxHeight: `calc(100vh - ${2 * theme.space[2]}px)`,
  overflow: 'hidden',
  transform: 'translateX(-50%)',
  borderRadius: theme.radii[2],
  // Seen where the system forces its own colours, and takes the shadow away.
  outline: '1px solid transparent',
  background: theme.colors.levels.elevated,
  boxShadow: theme.boxShadow[1],
  fontSize: 12,
  '& mark': {
    color: 'inherit',
    background: theme.colors.interactive.tonal.primary[2],
    // A colour that the system forces in its place would be as transparent, and its text too dark for that.
    '@media (forced-colors: active)': { background: 'Mark' },
  },
});
