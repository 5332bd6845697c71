import type { ButtonFill, ButtonIntent } from '../Button';
import type { StatusKind } from '../Status';
import { theme } from '../theme';

const { solid, tonal } = theme.colors.interactive;
const { text } = theme.colors;

interface AlertLook {
  border: string;
  /** The colour that is painted over the alert's background. */
  tint: string;
  iconCircle: string;
  iconColor: string;
  iconKind: StatusKind;
}

function strong(color: string, tint: string, iconKind: StatusKind): AlertLook {
  return { border: `2px solid ${color}`, tint, iconCircle: color, iconColor: text.primaryInverse, iconKind };
}

const danger = strong(solid.danger.default, tonal.danger[0], 'danger');
const warning = strong(solid.alert.default, tonal.alert[0], 'warning');
const info = strong(solid.accent.default, tonal.informational[0], 'info');

export const alertLooks = {
  danger,
  'outline-danger': danger,
  warning,
  'outline-warn': warning,
  info,
  'outline-info': info,
  success: strong(solid.success.default, tonal.success[0], 'success'),
  neutral: {
    border: `1px solid ${text.disabled}`,
    tint: tonal.neutral[0],
    iconCircle: tonal.neutral[0],
    iconColor: text.main,
    iconKind: 'neutral',
  },
  cta: strong(solid.primary.default, 'transparent', 'neutral'),
} satisfies Record<string, AlertLook>;

export type AlertKind = keyof typeof alertLooks;

interface ButtonLook {
  fill: ButtonFill;
  intent: ButtonIntent;
}

export function primaryButtonProps(kind: AlertKind): ButtonLook {
  return kind === 'neutral' || kind === 'cta'
    ? { fill: 'filled', intent: 'primary' }
    : { fill: 'border', intent: 'neutral' };
}

export function secondaryButtonProps(kind: AlertKind): ButtonLook {
  return { fill: kind === 'neutral' ? 'filled' : 'minimal', intent: 'neutral' };
}
