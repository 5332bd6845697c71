import { defineSlotRecipe } from '@chakra-ui/react';

export const list = defineSlotRecipe({
  slots: ['root', 'item', 'indicator'],
  base: {
    root: {
      display: 'flex',
      flexDirection: 'column',
      gap: 'var(--list-gap)',
      '& :where(ul, ol)': { marginTop: 'var(--list-gap)' },
    },
    item: { display: 'list-item', whiteSpace: 'normal' },
    indicator: {
      display: 'inline-block',
      flexShrink: 0,
      minHeight: '1lh',
      marginInlineEnd: '2',
      verticalAlign: 'middle',
    },
  },
  variants: {
    variant: {
      marker: { root: { paddingInlineStart: '5', listStyle: 'revert' } },
      plain: { item: { display: 'inline-flex', alignItems: 'flex-start' } },
    },
    align: {
      center: { item: { alignItems: 'center' } },
      start: { item: { alignItems: 'flex-start' } },
      end: { item: { alignItems: 'flex-end' } },
    },
  },
  defaultVariants: { variant: 'marker' },
});
