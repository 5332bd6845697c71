import { defineRecipe } from '@chakra-ui/react';

export const shimmerBox = defineRecipe({
  className: 'varnek-shimmer-box',
  base: {
    position: 'relative',
    overflow: 'hidden',
    borderRadius: 'sm',
    background: 'interactive.tonal.neutral.0',
    _after: {
      content: '""',
      position: 'absolute',
      inset: '0',
      backgroundImage:
        'linear-gradient(90deg, transparent 25%, {colors.interactive.tonal.neutral.1} 50%, transparent 75%)',
      backgroundPosition: 'center',
      backgroundSize: '200% 100%',
      animationName: 'shimmer',
      animationDuration: 'slower',
      animationTimingFunction: 'linear',
      animationIterationCount: 'infinite',
    },
  },
});
