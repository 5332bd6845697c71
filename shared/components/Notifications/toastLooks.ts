import type { StatusKind } from '#design/Status';
import { theme } from '#design/theme';
import type { NotificationItem, NotificationSeverity } from '#shared/libs/notification';

/** The toasts of the window have three severities; the widget draws two more. */
export interface ToastItem extends Omit<NotificationItem, 'severity'> {
  severity: NotificationSeverity | 'success' | 'neutral';
}

interface ToastLook {
  /** Chooses the glyph with its colour and name. */
  kind: StatusKind;
  borderColor: string;
  /** Goes away by itself, unless the toast says otherwise. */
  isAutoRemovable: boolean;
}

const { solid, tonal } = theme.colors.interactive;

export const toastLooks: Record<ToastItem['severity'], ToastLook> = {
  success: { kind: 'success', borderColor: solid.success.default, isAutoRemovable: true },
  info: { kind: 'info', borderColor: solid.accent.default, isAutoRemovable: true },
  neutral: { kind: 'neutral', borderColor: tonal.neutral[2], isAutoRemovable: true },
  warn: { kind: 'warning', borderColor: solid.alert.default, isAutoRemovable: false },
  error: { kind: 'danger', borderColor: solid.danger.default, isAutoRemovable: false },
};
