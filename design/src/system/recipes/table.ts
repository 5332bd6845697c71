import { defineSlotRecipe, defineStyle } from '@chakra-ui/react';

const cellInset = defineStyle({
  padding: '2',
  verticalAlign: 'middle',
  _first: { paddingInlineStart: '5' },
  _last: { paddingInlineEnd: '5' },
});

/** The same insets for every cell, also in the first and the last column. */
function evenInsets(paddingInline: string, paddingBlock: string) {
  const inset = defineStyle({
    paddingInline,
    paddingBlock,
    _first: { paddingInlineStart: paddingInline },
    _last: { paddingInlineEnd: paddingInline },
  });
  return { columnHeader: inset, cell: inset };
}

const line = defineStyle({ borderBottom: 'sm', borderBottomColor: 'interactive.tonal.neutral.1' });

export const table = defineSlotRecipe({
  className: 'varnek-table',
  slots: ['root', 'columnHeader', 'cell', 'row', 'header', 'footer'],
  base: {
    root: {
      width: 'full',
      border: 'none',
      borderCollapse: 'collapse',
      fontSize: 'md',
      // Keeps the shadow that a row draws behind itself above the page's background.
      isolation: 'isolate',
    },
    columnHeader: {
      ...cellInset,
      color: 'text.main',
      cursor: 'default',
      textAlign: 'start',
      textStyle: 'h3',
      lineHeight: '24px',
      whiteSpace: 'nowrap',
      '& svg': { height: '3' },
    },
    cell: { ...cellInset, color: 'text.main' },
    row: {
      'tbody > &': {
        position: 'relative',
        borderTop: 'md',
        borderTopColor: 'interactive.tonal.neutral.0',
        transitionProperty: 'background-color, border-color, box-shadow',
        transitionDuration: 'fast',
        _hover: {
          borderTopColor: 'transparent',
          background: 'levels.surface',
          _after: {
            content: '""',
            position: 'absolute',
            zIndex: -1,
            inset: '0',
            boxShadow: 'sm',
          },
          '& + tr': { borderTopColor: 'transparent' },
        },
      },
    },
  },
  variants: {
    size: {
      sm: evenInsets('2', '2'),
      md: evenInsets('4', '4'),
      lg: evenInsets('5', '4'),
    },
    variant: {
      line: {
        columnHeader: line,
        cell: line,
        row: { 'tbody > &': { borderTop: 'none' } },
      },
      outline: {
        root: { boxShadow: '0 0 0 1px {colors.interactive.tonal.neutral.1}' },
        header: { background: 'interactive.tonal.neutral.0' },
        columnHeader: line,
        row: { 'tbody > &': { borderTop: 'none', _notLast: line } },
        footer: { borderTop: 'sm', borderTopColor: 'interactive.tonal.neutral.1' },
      },
    },
  },
});
