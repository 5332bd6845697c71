import { theme } from '../theme';

const { interactive, text } = theme.colors;
const { solid, tonal } = interactive;

export type ButtonFill = 'filled' | 'minimal' | 'border';
export type ButtonIntent = 'neutral' | keyof typeof solid;

interface StateColors {
  text: string;
  background: string;
  border?: string;
}

type ButtonPalette = Record<'default' | 'hover' | 'active' | 'focus', StateColors>;

/** The colours of a button in each of its states. */
export function buttonPalette(fill: ButtonFill, intent: ButtonIntent): ButtonPalette {
  return intent === 'neutral' ? neutralPalettes[fill] : intentPalette(fill, intent);
}

const { neutral } = tonal;

const neutralPalettes: Record<ButtonFill, ButtonPalette> = {
  filled: {
    default: { text: text.slightlyMuted, background: neutral[0] },
    hover: { text: text.main, background: neutral[1] },
    active: { text: text.main, background: neutral[2] },
    focus: { text: text.slightlyMuted, background: neutral[0], border: text.slightlyMuted },
  },
  minimal: {
    default: { text: text.slightlyMuted, background: 'transparent' },
    hover: { text: text.slightlyMuted, background: neutral[0] },
    active: { text: text.main, background: neutral[1] },
    focus: { text: text.slightlyMuted, background: 'transparent', border: text.slightlyMuted },
  },
  border: {
    default: { text: text.slightlyMuted, background: 'transparent', border: neutral[2] },
    hover: { text: text.main, background: neutral[1] },
    active: { text: text.main, background: neutral[2] },
    focus: { text: text.slightlyMuted, background: neutral[0], border: text.slightlyMuted },
  },
};

function intentPalette(fill: ButtonFill, intent: keyof typeof solid): ButtonPalette {
  const colors = solid[intent];
  const filled: ButtonPalette = {
    default: { text: text.primaryInverse, background: colors.default },
    hover: { text: text.primaryInverse, background: colors.hover },
    active: { text: text.primaryInverse, background: colors.active },
    focus: { text: text.primaryInverse, background: colors.default, border: text.primaryInverse },
  };
  switch (fill) {
    case 'filled':
      return filled;
    case 'border':
      return {
        ...filled,
        default: { text: colors.default, background: 'transparent', border: colors.default },
      };
    case 'minimal': {
      // The accent has no tints.
      const tints = intent === 'accent' ? { 0: 'transparent', 1: 'transparent' } : tonal[intent];
      return {
        default: { text: colors.default, background: 'transparent' },
        hover: { text: colors.hover, background: tints[0] },
        active: { text: colors.active, background: tints[1] },
        focus: { text: colors.default, background: 'transparent', border: colors.default },
      };
    }
  }
}
