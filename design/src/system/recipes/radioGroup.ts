import { defineSlotRecipe } from '@chakra-ui/react';
import { pointerStates } from './pointerStates';

export const radioGroup = defineSlotRecipe({
  className: 'varnek-radio-group',
  slots: ['root', 'label', 'item', 'itemControl', 'itemText'],
  base: {
    root: {
      display: 'inline-flex',
      alignItems: 'center',
      gap: '2',
      _vertical: { flexDirection: 'column', alignItems: 'flex-start' },
    },
    label: { color: 'text.main', textStyle: 'body3', userSelect: 'none' },
    item: {
      display: 'inline-flex',
      position: 'relative',
      alignItems: 'center',
      gap: '2',
      cursor: 'pointer',
      _disabled: { cursor: 'disabled' },
    },
    itemControl: {
      display: 'inline-flex',
      alignItems: 'center',
      justifyContent: 'center',
      flexShrink: 0,
      borderColor: 'text.muted',
      borderRadius: 'full',
      color: 'interactive.solid.primary.default',
      transitionProperty: 'color, background-color, border-color, box-shadow',
      transitionDuration: 'moderate',
      '& .dot': {
        flexShrink: 0,
        boxSize: 'var(--radio-dot-size)',
        borderRadius: 'full',
        background: 'current',
      },
      ...pointerStates(
        {
          background: 'interactive.tonal.neutral.0',
          borderColor: 'text.slightlyMuted',
          boxShadow: 'xs',
          color: 'interactive.solid.primary.hover',
        },
        {
          background: 'interactive.tonal.neutral.1',
          borderColor: 'text.slightlyMuted',
          color: 'interactive.solid.primary.active',
        },
      ),
      _focusVisible: {
        background: 'interactive.tonal.neutral.0',
        borderColor: 'interactive.solid.primary.default',
        outline: '3px solid',
        outlineColor: 'interactive.solid.primary.default',
        outlineOffset: '-1px',
      },
      _checked: {
        background: 'transparent',
        borderColor: 'interactive.solid.primary.default',
        ...pointerStates(
          { background: 'transparent', borderColor: 'interactive.solid.primary.hover' },
          { background: 'transparent', borderColor: 'interactive.solid.primary.active' },
        ),
      },
      _disabled: { borderColor: 'text.disabled', color: 'text.disabled', cursor: 'disabled' },
    },
    itemText: { color: 'text.main', userSelect: 'none', _disabled: { color: 'text.disabled' } },
  },
  variants: {
    size: {
      sm: {
        itemControl: { boxSize: '14px', '--radio-dot-size': 'calc(14px * 0.57)', borderWidth: '1px' },
        itemText: { textStyle: 'body2' },
      },
      md: {
        itemControl: { boxSize: '18px', '--radio-dot-size': 'calc(18px * 0.56)', borderWidth: '1.5px' },
        itemText: { textStyle: 'body1' },
      },
    },
  },
  defaultVariants: { size: 'md' },
});
