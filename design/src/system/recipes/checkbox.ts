import { defineSlotRecipe } from '@chakra-ui/react';
import { pointerStates } from './pointerStates';

export const checkbox = defineSlotRecipe({
  className: 'varnek-checkbox',
  slots: ['group', 'root', 'control', 'label'],
  base: {
    group: { display: 'flex', flexDirection: 'column', gap: '2' },
    root: {
      display: 'inline-flex',
      position: 'relative',
      alignItems: 'center',
      gap: '2',
      cursor: 'pointer',
      _disabled: { cursor: 'disabled' },
    },
    control: {
      display: 'inline-flex',
      alignItems: 'center',
      justifyContent: 'center',
      flexShrink: 0,
      borderWidth: '1.5px',
      borderColor: 'text.muted',
      borderRadius: 'sm',
      color: 'text.primaryInverse',
      transitionProperty: 'background-color, border-color, box-shadow',
      transitionDuration: 'moderate',
      '& svg': { flexShrink: 0 },
      ...pointerStates(
        { background: 'interactive.tonal.neutral.0', borderColor: 'text.slightlyMuted' },
        { background: 'interactive.tonal.neutral.1', borderColor: 'text.slightlyMuted' },
      ),
      _focusVisible: {
        background: 'interactive.tonal.neutral.0',
        borderWidth: '2px',
        borderColor: 'buttons.primary.default',
        outline: 'none',
      },
      '&:is([data-state=checked], [data-state=indeterminate])': {
        background: 'buttons.primary.default',
        borderColor: 'transparent',
        ...pointerStates(
          { background: 'buttons.primary.hover', borderColor: 'transparent', boxShadow: 'xs' },
          { background: 'buttons.primary.active', borderColor: 'transparent' },
        ),
        _focusVisible: {
          outline: '2px solid',
          outlineColor: 'buttons.primary.default',
          outlineOffset: '1px',
        },
      },
      _disabled: {
        background: 'interactive.tonal.neutral.0',
        borderColor: 'transparent',
        color: 'text.main',
        cursor: 'disabled',
      },
    },
    label: { color: 'text.main', userSelect: 'none', _disabled: { color: 'text.disabled' } },
  },
  variants: {
    size: {
      sm: {
        control: { boxSize: '14px', '& svg': { boxSize: '3' } },
        label: { textStyle: 'body2' },
      },
      md: {
        control: { boxSize: '18px', '& svg': { boxSize: '4' } },
        label: { textStyle: 'body1' },
      },
    },
  },
  defaultVariants: { size: 'md' },
});
