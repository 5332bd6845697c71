import { defineSlotRecipe } from '@chakra-ui/react';

/** The look of one kind of banner: a tinted background, with the border and the glyph in the solid colour. */
function tinted(solid: string, tint: string) {
  return {
    root: {
      borderBottomColor: `interactive.solid.${solid}.default`,
      background: `interactive.tonal.${tint}.2`,
    },
    indicator: { color: `interactive.solid.${solid}.default` },
  };
}

export const banner = defineSlotRecipe({
  className: 'varnek-banner',
  slots: ['root', 'indicator', 'content', 'title', 'description'],
  base: {
    root: {
      display: 'flex',
      alignItems: 'center',
      gap: '3',
      width: 'full',
      paddingInline: '4',
      paddingBlock: '2',
      borderBottom: 'md',
      color: 'text.main',
    },
    indicator: {
      display: 'inline-flex',
      alignItems: 'center',
      justifyContent: 'center',
      flexShrink: 0,
      fontSize: '5',
    },
    content: { display: 'flex', flex: 1, flexDirection: 'column', minWidth: '0' },
    title: { fontWeight: 'bold' },
  },
  variants: {
    kind: {
      primary: {
        root: {
          borderBottomColor: 'interactive.solid.primary.default',
          background: 'interactive.tonal.primary.2',
        },
        indicator: { color: 'text.main' },
      },
      neutral: {
        root: { borderBottomColor: 'text.main', background: 'levels.elevated' },
        indicator: { color: 'text.main' },
      },
      danger: tinted('danger', 'danger'),
      warning: tinted('alert', 'alert'),
      info: tinted('accent', 'informational'),
      success: tinted('success', 'success'),
    },
  },
  defaultVariants: { kind: 'danger' },
});
