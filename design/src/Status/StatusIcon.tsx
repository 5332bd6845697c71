import { Checks, type Glyph, type GlyphProps, Info, Notification, Warning, WarningCircle } from '../Icon';
import type { StatusKind } from './statusColors';

interface KindIcon {
  icon: Glyph;
  label: string;
  color?: string;
}

/** The kind "primary" has no glyph of its own. */
const kindIcons: Partial<Record<StatusKind, KindIcon>> = {
  success: { icon: Checks, label: 'Success', color: 'interactive.solid.success.default' },
  danger: { icon: WarningCircle, label: 'Danger', color: 'interactive.solid.danger.default' },
  info: { icon: Info, label: 'Info', color: 'interactive.solid.accent.default' },
  warning: { icon: Warning, label: 'Warning', color: 'interactive.solid.alert.default' },
  neutral: { icon: Notification, label: 'Note' },
};

interface StatusIconProps extends GlyphProps {
  kind: StatusKind;
  /** Takes the place of the kind's glyph, colour and label. */
  customIcon?: Glyph;
}

/** The glyph that stands for a status, if it has one; the caller's colour wins over that of the kind. */
export function StatusIcon({ kind, customIcon: CustomIcon, ...rest }: StatusIconProps) {
  if (CustomIcon) return <CustomIcon role="graphics-symbol" {...rest} />;
  const kindIcon = kindIcons[kind];
  if (!kindIcon) return null;

  const { icon: KindGlyph, label, color } = kindIcon;
  return <KindGlyph role="graphics-symbol" aria-label={label} color={color} {...rest} />;
}
