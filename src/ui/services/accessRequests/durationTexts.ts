import { formatDistanceToNowStrict } from 'date-fns';

/** How far away a time is, whether it has passed or not: 3 hours. Empty without one. */
export function getDurationText(date: Date | undefined): string {
  return date ? formatDistanceToNowStrict(date) : '';
}

/** 3 hours ago */
export function getDurationAgoText(date: Date | undefined): string {
  return date ? formatDistanceToNowStrict(date, { addSuffix: true }) : '';
}

export function canAssumeNow(assumeStartTime: Date | undefined): boolean {
  return !assumeStartTime || assumeStartTime.getTime() <= Date.now();
}

/** When access begins that starts at that time, or with the approval: now, or 3 hours from now. */
export function getAssumeStartDurationText(assumeStartTime: Date | undefined): string {
  return canAssumeNow(assumeStartTime) ? 'now' : `${getDurationText(assumeStartTime)} from now`;
}
