import { Timestamp } from '#gen/google/protobuf/timestamp';
import type { AccessRequestTiming } from '#gen/varnek/lib/orvane/v1/access_request';

/** The longest access that a cluster can grant for a time that is set beforehand. */
export const MAX_SCHEDULED_ACCESS_DURATION_MS = 14 * 24 * 60 * 60 * 1000;

export type UiAccessRequestTiming = {
  scheduled: {
    start?: Date;
    /** In milliseconds. */
    duration: number;
  };
};

/** When the access is to begin and how long it is to last, if the request says so. */
export function makeUiAccessRequestTiming(
  timing: AccessRequestTiming | undefined,
): UiAccessRequestTiming | undefined {
  if (!timing?.scheduled) return undefined;
  const { start, duration } = timing.scheduled;
  return { scheduled: { start: start && Timestamp.toDate(start), duration: Number(duration) } };
}
