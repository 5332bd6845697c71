import { defineRecipe } from '@chakra-ui/react';

/**
 * Items in a row or a column. Each item has the attribute `data-group-item` and one for its position (`data-first`,
 * `data-between` or `data-last`); `--group-index` is its index and `--group-count` the number of items.
 */
export const group = defineRecipe({
  base: {
    display: 'inline-flex',
    position: 'relative',
    gap: 'var(--group-gap, 0.5rem)',
    isolation: 'isolate',
    '& > [data-group-item]:is(:focus-visible, [data-focus-visible])': {
      zIndex: 'calc(var(--group-count, 0) + 1)',
    },
  },
  variants: {
    orientation: {
      horizontal: { flexDirection: 'row' },
      vertical: { flexDirection: 'column' },
    },
    attached: {
      true: { gap: '0' },
    },
    grow: {
      true: { display: 'flex', '& > *': { flex: 1 } },
    },
    stacking: {
      'first-on-top': {
        '& > [data-group-item]': { zIndex: 'calc(var(--group-count) - var(--group-index))' },
      },
      'last-on-top': {
        '& > [data-group-item]': { zIndex: 'var(--group-index)' },
      },
    },
  },
  compoundVariants: [
    {
      orientation: 'horizontal',
      attached: true,
      css: {
        '& > [data-first]': { borderEndRadius: '0' },
        '& > [data-between]': { borderRadius: '0', borderLeftWidth: '0' },
        '& > [data-last]': { borderStartRadius: '0', borderLeftWidth: '0' },
      },
    },
    {
      orientation: 'vertical',
      attached: true,
      css: {
        '& > [data-first]': { borderBottomRadius: '0', marginBottom: '-1px' },
        '& > [data-between]': { borderRadius: '0', marginBottom: '-1px' },
        '& > [data-last]': { borderTopRadius: '0' },
      },
    },
  ],
  defaultVariants: { orientation: 'horizontal' },
});
