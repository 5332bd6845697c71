import { defineRecipe } from '@chakra-ui/react';

export const heading = defineRecipe({
  className: 'varnek-heading',
  base: { fontFamily: 'heading' },
  variants: {
    size: {
      xs: { textStyle: 'h4' },
      sm: { textStyle: 'h3' },
      md: { textStyle: 'h2' },
      lg: { textStyle: 'h1' },
    },
  },
  defaultVariants: { size: 'md' },
});
