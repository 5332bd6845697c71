import type { ComponentProps } from 'react';
import { CircleCheck, CircleCross, type Glyph, Info, Question, Warning } from '../Icon';
import { margin, styledWith } from '../styleProps';
import { theme } from '../theme';
import { getVariantColors, type StatusKind, type StatusVariant, type VariantColors } from './statusColors';

const defaultIcons: Record<StatusKind, Glyph> = {
  success: CircleCheck,
  warning: Warning,
  info: Info,
  danger: CircleCross,
  neutral: Question,
  primary: CircleCheck,
};

const Pill = styledWith('span', margin)<{ colors: VariantColors }>(
  {
    ...theme.typography.body3,
    display: 'inline-flex',
    alignItems: 'center',
    gap: 4,
    boxSizing: 'border-box',
    minWidth: 0,
    maxWidth: '100%',
    padding: '2px 8px',
    border: '1px solid',
    borderRadius: 98,
    overflow: 'hidden',
    verticalAlign: 'middle',
    whiteSpace: 'nowrap',
    cursor: 'default',
  },
  ({ colors }) => ({ background: colors.background, color: colors.text, borderColor: colors.border }),
);

interface StatusProps extends Omit<ComponentProps<typeof Pill>, 'colors'> {
  kind: StatusKind;
  variant?: StatusVariant;
  /** Takes the place of the kind's glyph; `false` draws none. */
  icon?: Glyph | false;
}

/** A pill that names the state of something, such as "active". */
export function Status({
  kind,
  variant = 'filled-tonal',
  icon: StatusGlyph = defaultIcons[kind] ?? defaultIcons.neutral,
  children,
  ...rest
}: StatusProps) {
  const colors = getVariantColors(theme, kind, variant);
  return (
    <Pill role="status" colors={colors} {...rest}>
      {StatusGlyph && <StatusGlyph size="small" color={colors.icon} />}
      {children}
    </Pill>
  );
}
