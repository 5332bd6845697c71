import { defineSlotRecipe } from '@chakra-ui/react';

export const field = defineSlotRecipe({
  className: 'varnek-field',
  slots: ['root', 'label', 'requiredIndicator', 'errorText', 'helperText'],
  base: {
    root: { display: 'flex', position: 'relative', width: 'full', gap: '1' },
    label: {
      color: 'text.main',
      textStyle: 'body3',
      userSelect: 'none',
      _invalid: { color: 'interactive.solid.danger.default' },
      _disabled: { opacity: 0.5 },
    },
    requiredIndicator: { marginInlineStart: '1', color: 'interactive.solid.danger.default' },
    errorText: { color: 'interactive.solid.danger.default', textStyle: 'body3' },
    helperText: { color: 'text.slightlyMuted', textStyle: 'body3' },
  },
  variants: {
    orientation: {
      vertical: {
        root: { flexDirection: 'column', alignItems: 'flex-start' },
      },
      horizontal: {
        root: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
        label: { flexShrink: 0, width: 'var(--field-label-width, 80px)', overflowWrap: 'break-word' },
      },
    },
  },
  defaultVariants: { orientation: 'vertical' },
});
