import { defineSlotRecipe } from '@chakra-ui/react';

/** The look of one kind of alert: a coloured border, a faint fill and a badge in the strong colour. */
function filledBadge(solid: string, tint: string) {
  return {
    root: { borderColor: `interactive.solid.${solid}.default`, background: `interactive.tonal.${tint}.0` },
    indicator: { background: `interactive.solid.${solid}.default`, color: 'text.primaryInverse' },
  };
}

export const alert = defineSlotRecipe({
  className: 'varnek-alert',
  slots: ['root', 'indicator', 'content', 'title', 'description'],
  base: {
    root: {
      display: 'flex',
      alignItems: 'center',
      width: 'full',
      paddingInline: '4',
      paddingBlock: '3',
      border: 'md',
      borderRadius: 'md',
      color: 'text.main',
      overflowWrap: 'anywhere',
    },
    indicator: {
      display: 'inline-flex',
      alignItems: 'center',
      justifyContent: 'center',
      flexShrink: 0,
      marginInlineEnd: '4',
      padding: '2',
      borderRadius: 'full',
      '& svg': { boxSize: '4' },
    },
    content: { display: 'flex', flex: 1, flexDirection: 'column', minWidth: '0', whiteSpace: 'pre-wrap' },
    title: { textStyle: 'h3' },
  },
  variants: {
    kind: {
      success: filledBadge('success', 'success'),
      danger: filledBadge('danger', 'danger'),
      info: filledBadge('accent', 'informational'),
      warning: filledBadge('alert', 'alert'),
      neutral: {
        root: { border: 'sm', borderColor: 'text.disabled', background: 'interactive.tonal.neutral.0' },
        indicator: { background: 'interactive.tonal.neutral.0', color: 'text.main' },
      },
      cta: {
        root: { borderColor: 'interactive.solid.primary.default' },
        indicator: { background: 'interactive.solid.primary.default', color: 'text.primaryInverse' },
      },
    },
  },
  defaultVariants: { kind: 'danger' },
});

export type AlertKind = keyof NonNullable<typeof alert.variants>['kind'];
