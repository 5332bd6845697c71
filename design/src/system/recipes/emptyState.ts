import { defineSlotRecipe } from '@chakra-ui/react';

export const emptyState = defineSlotRecipe({
  className: 'varnek-empty-state',
  slots: ['root', 'content', 'indicator', 'title', 'description'],
  base: {
    root: { display: 'flex', justifyContent: 'center', width: 'full', paddingInline: '4', paddingBlock: '6' },
    content: {
      display: 'flex',
      flexDirection: 'column',
      alignItems: 'center',
      gap: '5',
      width: 'full',
      maxWidth: 'xl',
      color: 'text.main',
      textAlign: 'center',
    },
    indicator: {
      display: 'flex',
      alignItems: 'center',
      justifyContent: 'center',
      color: 'text.disabled',
      '& svg': { boxSize: '10' },
    },
    title: { textStyle: 'h2' },
    description: { color: 'text.slightlyMuted', textStyle: 'body2', textWrap: 'balance' },
  },
});
