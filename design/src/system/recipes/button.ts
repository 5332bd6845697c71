import { defineRecipe, defineStyle } from '@chakra-ui/react';
import { pointerStates } from './pointerStates';

const base = defineStyle({
  display: 'inline-flex',
  alignItems: 'center',
  justifyContent: 'center',
  flexShrink: 0,
  border: 'sm',
  borderColor: 'transparent',
  borderRadius: 'sm',
  cursor: 'button',
  fontWeight: 'medium',
  userSelect: 'none',
  whiteSpace: 'nowrap',
  transitionProperty: 'colors',
  transitionDuration: 'fast',
  _focusVisible: {
    outline: '2px solid',
    outlineColor: 'interactive.solid.primary.default',
    outlineOffset: '2px',
  },
  _disabled: {
    background: 'buttons.bgDisabled',
    borderColor: 'transparent',
    color: 'buttons.textDisabled',
    cursor: 'disabled',
  },
});

const variant = {
  solid: defineStyle({
    background: 'buttons.primary.default',
    color: 'buttons.primary.text',
    ...pointerStates({ background: 'buttons.primary.hover' }, { background: 'buttons.primary.active' }),
  }),
  subtle: defineStyle({
    background: 'buttons.secondary.default',
    color: 'buttons.text',
    ...pointerStates({ background: 'buttons.secondary.hover' }, { background: 'buttons.secondary.active' }),
  }),
  outline: defineStyle({
    borderColor: 'buttons.border.border',
    color: 'buttons.text',
    ...pointerStates({ background: 'buttons.border.hover' }, { background: 'buttons.border.active' }),
  }),
  ghost: defineStyle({
    color: 'buttons.text',
    ...pointerStates(
      { background: 'interactive.tonal.neutral.0' },
      { background: 'interactive.tonal.neutral.1' },
    ),
    _disabled: { background: 'transparent' },
  }),
};

export const button = defineRecipe({
  className: 'varnek-button',
  base,
  variants: {
    variant,
    size: {
      sm: { height: '8', paddingInline: '3', gap: '1', textStyle: 'body3' },
      md: { height: '10', paddingInline: '4', gap: '2', textStyle: 'body2' },
      lg: { height: '12', paddingInline: '5', gap: '2', textStyle: 'body1' },
    },
  },
  defaultVariants: { variant: 'solid', size: 'md' },
});

export const iconButton = defineRecipe({
  className: 'varnek-icon-button',
  base,
  variants: {
    variant,
    size: {
      sm: { boxSize: '8', fontSize: '3' },
      md: { boxSize: '10', fontSize: '5' },
      lg: { boxSize: '12', fontSize: '7' },
    },
  },
  defaultVariants: { variant: 'ghost', size: 'md' },
});
