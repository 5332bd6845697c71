import { Checks, type Glyph, type GlyphProps, Info, Notification, Warning, WarningCircle } from '../Icon';
import type { StatusKind } from './statusColors';

interface KindIcon {
  icon: Glyph;
  label: string;
  color?: string;
}

const kindIcons: Record<Exclude<StatusKind, 'primary'>, KindIcon> = {
  success: { icon: Checks, label: 'Success', color: 'interactive.solid.success.default' },
  danger: { icon: WarningCircle, label: 'Danger', color: 'interactive.solid.danger.default' },
  info: { icon: Info, label: 'Info', color: 'interactive.solid.accent.default' },
  warning: { icon: Warning, label: 'Warning', color: 'interactive.solid.alert.default' },
  neutral: { icon: Notification, label: 'Note' },
};

interface StatusIconProps extends GlyphProps {
  /** The kind "primary" has no glyph of its own. */
  kind: StatusKind;
  /** Takes the place of the kind's glyph, colour and label. */
  customIcon?: Glyph;
}

/** The glyph that stands for a status; the caller's colour wins over that of the kind. */
export function StatusIcon({ kind, customIcon: CustomIcon, ...rest }: StatusIconProps) {
  if (CustomIcon) return <CustomIcon role="graphics-symbol" {...rest} />;
  if (kind === 'primary') return null;

  const { icon: KindGlyph, label, color } = kindIcons[kind];
  return <KindGlyph role="graphics-symbol" aria-label={label} color={color} {...rest} />;
}
