import { defineSlotRecipe } from '@chakra-ui/react';

export const tooltip = defineSlotRecipe({
  className: 'varnek-tooltip',
  slots: ['content', 'arrow', 'arrowTip'],
  base: {
    content: {
      '--tooltip-background': 'colors.tooltip.background',
      zIndex: 'tooltip',
      maxWidth: 'xs',
      paddingInline: '3',
      paddingBlock: '2',
      borderRadius: 'md',
      background: 'var(--tooltip-background)',
      boxShadow: 'xs',
      color: 'text.primaryInverse',
      textStyle: 'body3',
      overflowWrap: 'anywhere',
      _open: { animationStyle: 'scale-fade-in', animationDuration: 'fast' },
      _closed: { animationStyle: 'scale-fade-out', animationDuration: 'fast' },
    },
    arrow: { '--arrow-size': 'sizes.2', '--arrow-background': 'var(--tooltip-background)' },
  },
});
