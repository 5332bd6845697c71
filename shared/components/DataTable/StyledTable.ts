import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const { boxShadow, colors, space, typography } = theme;

export const StyledTable = styledWith('table')({
  width: '100%',
  border: 'none',
  borderCollapse: 'collapse',
  // Keeps the shadow that a row draws behind itself above the page's background.
  isolation: 'isolate',
  '& th, & td': {
    padding: space[2],
    verticalAlign: 'middle',
    color: colors.text.main,
    '&:first-of-type': { paddingLeft: space[4] },
    '&:last-of-type': { paddingRight: space[4] },
  },
  '& th': {
    ...typography.h3,
    lineHeight: '24px',
    textAlign: 'left',
    whiteSpace: 'nowrap',
    cursor: 'default',
  },
  '& td': typography.table,
  '& tbody tr': {
    position: 'relative',
    borderTop: '2px solid',
    borderColor: colors.spotBackground[0],
    outline: 'none',
    transition: 'background-color 150ms, border-color 150ms, box-shadow 150ms',
    '&:hover, &:focus-visible': {
      borderColor: 'transparent',
      background: colors.levels.surface,
      '&::after': {
        content: '""',
        position: 'absolute',
        inset: 0,
        zIndex: -1,
        boxShadow: boxShadow[3],
      },
      '& + tr': { borderColor: 'transparent' },
    },
  },
});

/** The bar above or below a table: its search field at one end, its pager at the other. */
export const StyledPanel = styledWith('div')({
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'space-between',
  gap: space[3],
  maxHeight: 40,
  margin: `${space[1]}px 0 ${space[3]}px`,
});
