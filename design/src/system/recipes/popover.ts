import { defineSlotRecipe } from '@chakra-ui/react';

export const popover = defineSlotRecipe({
  className: 'varnek-popover',
  slots: ['content', 'arrow', 'header', 'body', 'footer', 'closeTrigger'],
  base: {
    content: {
      '--popover-background': 'colors.levels.elevated',
      '--popover-z-index': 'zIndex.popover',
      display: 'flex',
      position: 'relative',
      flexDirection: 'column',
      zIndex: 'calc(var(--popover-z-index) + var(--layer-index, 0))',
      minWidth: '4',
      maxHeight: 'var(--available-height)',
      borderRadius: 'sm',
      background: 'var(--popover-background)',
      boxShadow: 'lg',
      color: 'text.main',
      outline: 'none',
      textStyle: 'body2',
      transformOrigin: 'var(--transform-origin)',
    },
    arrow: { '--arrow-size': 'sizes.4', '--arrow-background': 'var(--popover-background)' },
    header: { paddingInline: '4', paddingTop: '4', fontWeight: 'bold' },
    body: { flex: 1, padding: '4' },
    footer: { display: 'flex', alignItems: 'center', gap: '2', paddingInline: '4', paddingBottom: '4' },
    closeTrigger: { position: 'absolute', top: '3', insetInlineEnd: '3' },
  },
});
