import { theme } from '#design/theme';

const { alert, primary } = theme.colors.interactive.tonal;

interface WarningState {
  action: '' | 'hover';
  /** Whether the health panel shows this resource. */
  showingStatusInfo: boolean;
  viewType: 'card' | 'list';
}

/** The background of a card or row that warns about its resource. */
export function getStatusBackgroundColor({ action, showingStatusInfo, viewType }: WarningState): string {
  if (action === 'hover') return alert[1];
  if (showingStatusInfo) return alert[2];
  return viewType === 'card' ? 'transparent' : alert[0];
}

interface ItemState {
  shouldDisplayWarning: boolean;
  selected: boolean;
  pinned: boolean;
}

/** The background of a card or row as long as it doesn't warn. */
export function getBackgroundColor({ shouldDisplayWarning, selected, pinned }: ItemState): string {
  if (shouldDisplayWarning) return 'transparent';
  if (selected) return primary[2];
  return pinned ? primary[1] : 'transparent';
}
