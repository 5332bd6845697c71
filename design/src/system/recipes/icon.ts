import { defineRecipe } from '@chakra-ui/react';

export const icon = defineRecipe({
  className: 'varnek-icon',
  base: {
    display: 'inline-block',
    flexShrink: 0,
    color: 'current',
    lineHeight: '1em',
    verticalAlign: 'middle',
  },
  variants: {
    size: {
      inherit: { boxSize: '1em' },
      xs: { boxSize: '3' },
      sm: { boxSize: '4' },
      md: { boxSize: '5' },
      lg: { boxSize: '6' },
      xl: { boxSize: '7' },
      '2xl': { boxSize: '8' },
    },
  },
  defaultVariants: { size: 'inherit' },
});
