import { defineRecipe, defineStyle } from '@chakra-ui/react';

const underlined = defineStyle({
  textDecoration: 'underline',
  textDecorationColor: 'currentColor/20',
  textUnderlineOffset: '3px',
});

export const link = defineRecipe({
  className: 'varnek-link',
  base: {
    display: 'inline-flex',
    alignItems: 'center',
    gap: '1',
    borderRadius: 'l1',
    color: 'link',
    cursor: 'pointer',
    _focusVisible: { outline: '2px solid', outlineColor: 'link', outlineOffset: '2px' },
  },
  variants: {
    variant: {
      plain: { _hover: underlined },
      underline: underlined,
    },
  },
  defaultVariants: { variant: 'plain' },
});
