import { defineSlotRecipe } from '@chakra-ui/react';
import { pointerStates } from './pointerStates';

export const switchToggle = defineSlotRecipe({
  className: 'varnek-toggle',
  slots: ['root', 'label', 'control', 'thumb'],
  base: {
    root: {
      display: 'inline-flex',
      position: 'relative',
      alignItems: 'center',
      gap: '2',
      cursor: 'pointer',
      _disabled: { cursor: 'default' },
    },
    label: {
      color: 'text.main',
      textStyle: 'body2',
      userSelect: 'none',
      _disabled: { color: 'text.disabled' },
    },
    control: {
      display: 'inline-flex',
      alignItems: 'center',
      flexShrink: 0,
      width: 'var(--switch-width)',
      height: 'var(--switch-height)',
      borderRadius: '10px',
      background: 'buttons.secondary.default',
      transitionProperty: 'background-color',
      transitionDuration: 'fast',
      transitionTimingFunction: 'ease-in-out',
      ...pointerStates({ background: 'buttons.secondary.hover' }, { background: 'buttons.secondary.active' }),
      _focusVisible: {
        outline: '1px solid',
        outlineColor: 'interactive.solid.primary.default',
        outlineOffset: '1px',
      },
      _checked: {
        background: 'success.main',
        ...pointerStates({ background: 'success.hover' }, { background: 'success.active' }),
      },
      _disabled: {
        background: 'interactive.tonal.neutral.0',
        _checked: { background: 'interactive.tonal.success.2' },
      },
    },
    thumb: {
      boxSize: 'var(--switch-thumb-size)',
      borderRadius: 'full',
      background: 'white',
      boxShadow: 'xs',
      translate: 'var(--switch-thumb-offset)',
      transitionProperty: 'translate',
      transitionDuration: 'fastest',
      transitionTimingFunction: 'ease-in',
      _checked: { translate: 'var(--switch-thumb-travel)' },
      _disabled: { boxShadow: 'none', opacity: 0.36 },
    },
  },
  variants: {
    size: {
      sm: {
        root: {
          '--switch-width': 'sizes.8',
          '--switch-height': 'sizes.4',
          '--switch-thumb-size': 'sizes.3',
          '--switch-thumb-offset': '2px',
          '--switch-thumb-travel': '18px',
        },
      },
      lg: {
        root: {
          '--switch-width': 'sizes.10',
          '--switch-height': 'sizes.5',
          '--switch-thumb-size': 'sizes.3.5',
          '--switch-thumb-offset': '3px',
          '--switch-thumb-travel': '23px',
        },
      },
    },
  },
  defaultVariants: { size: 'sm' },
});
