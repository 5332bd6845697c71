import { defineRecipe } from '@chakra-ui/react';

export const container = defineRecipe({
  className: 'varnek-container',
  base: {
    position: 'relative',
    width: 'full',
    maxWidth: '8xl',
    marginInline: 'auto',
    paddingInline: '5',
  },
});
