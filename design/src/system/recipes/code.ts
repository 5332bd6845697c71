import { defineRecipe } from '@chakra-ui/react';

export const code = defineRecipe({
  className: 'varnek-code',
  base: {
    display: 'inline-flex',
    alignItems: 'center',
    borderRadius: 'sm',
    color: 'text.main',
    fontFamily: 'mono',
    overflowWrap: 'anywhere',
  },
  variants: {
    size: {
      sm: { minHeight: '5', paddingInline: '1', fontSize: 'sm' },
      md: { minHeight: '6', paddingInline: '2', fontSize: 'md' },
    },
    variant: {
      subtle: { background: 'interactive.tonal.neutral.0' },
      outline: { border: 'sm', borderColor: 'interactive.tonal.neutral.2' },
    },
  },
  defaultVariants: { size: 'sm', variant: 'subtle' },
});
