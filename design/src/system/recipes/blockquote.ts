import { defineSlotRecipe } from '@chakra-ui/react';

export const blockquote = defineSlotRecipe({
  className: 'varnek-blockquote',
  slots: ['root', 'caption', 'icon'],
  base: {
    root: { display: 'flex', position: 'relative', flexDirection: 'column', gap: '2' },
    caption: { color: 'text.slightlyMuted' },
    icon: { boxSize: '5', color: 'current' },
  },
  variants: {
    justify: {
      start: { root: { alignItems: 'flex-start', textAlign: 'start' } },
      center: { root: { alignItems: 'center', textAlign: 'center' } },
      end: { root: { alignItems: 'flex-end', textAlign: 'end' } },
    },
    variant: {
      subtle: {
        root: {
          paddingInline: '5',
          borderInlineStart: 'lg',
          borderInlineStartColor: 'interactive.tonal.neutral.2',
          color: 'text.slightlyMuted',
        },
      },
    },
  },
  defaultVariants: { justify: 'start', variant: 'subtle' },
});
