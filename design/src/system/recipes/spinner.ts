import { defineRecipe } from '@chakra-ui/react';

export const spinner = defineRecipe({
  className: 'varnek-spinner',
  base: {
    display: 'inline-block',
    flexShrink: 0,
    boxSize: 'var(--spinner-size)',
    border: 'md',
    borderColor: 'current',
    borderBottomColor: 'var(--spinner-track-color, transparent)',
    borderInlineStartColor: 'var(--spinner-track-color, transparent)',
    borderRadius: 'full',
    animation: 'spin',
    animationDuration: 'slowest',
  },
  variants: {
    size: {
      inherit: { '--spinner-size': '1em' },
      xs: { '--spinner-size': 'sizes.3' },
      sm: { '--spinner-size': 'sizes.4' },
      md: { '--spinner-size': 'sizes.5' },
      lg: { '--spinner-size': 'sizes.8' },
      xl: { '--spinner-size': 'sizes.10' },
    },
  },
  defaultVariants: { size: 'md' },
});
