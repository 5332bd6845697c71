import { Timestamp } from '#gen/google/protobuf/timestamp';
import type {
  AccessRequestTiming,
  CreateAccessRequestRequest,
} from '#gen/varnek/lib/orvane/v1/access_request';
import { DayInMs } from '../durationTexts';
import type { UiAccessRequest } from '../uiAccessRequest';
import {
  type DurationOption,
  getDefaultAccessEndOption,
  getDurationOptionsFromStartTime,
  getPendingRequestDurationOptions,
  getSelectedStart,
  makeAccessEndOption,
} from './durationOptions';

/** When the requested access starts and ends, within what the cluster allows. */
export type CheckoutTiming = {
  /** What the cluster would make of the request. */
  dryRunResponse: UiAccessRequest;
  /** Absent when the access starts with its approval. */
  startTime?: Date;
  /** The end of access; absent when the cluster allows none after that start. */
  maxDuration?: DurationOption;
  /** How long the request waits for its review; absent without an end of access. */
  pendingRequestTtl?: DurationOption;
};

export function makeCheckoutTiming(dryRunResponse: UiAccessRequest): CheckoutTiming {
  return startAt(dryRunResponse, undefined);
}

/** Access in a window stays as long as it was; other access gets its usual end for the new start. */
export function changeStartTime(
  { dryRunResponse, startTime: previousStart, maxDuration }: CheckoutTiming,
  startTime: Date | undefined,
): CheckoutTiming {
  if (!dryRunResponse.timing || !maxDuration) return startAt(dryRunResponse, startTime);
  const length = maxDuration.value - getSelectedStart(dryRunResponse, previousStart).getTime();
  const start = getSelectedStart(dryRunResponse, startTime);
  return endAt(dryRunResponse, startTime, makeAccessEndOption(start, start.getTime() + length));
}

export function changeMaxDuration(
  { dryRunResponse, startTime }: CheckoutTiming,
  maxDuration: DurationOption,
): CheckoutTiming {
  return endAt(dryRunResponse, startTime, maxDuration);
}

/** The chosen end is always among them. */
export function getMaxDurationOptions({
  dryRunResponse,
  startTime,
  maxDuration,
}: CheckoutTiming): DurationOption[] {
  const options = getDurationOptionsFromStartTime(startTime, dryRunResponse);
  if (!maxDuration || options.some(({ value }) => value === maxDuration.value)) return options;
  return [...options, maxDuration].sort((a, b) => a.value - b.value);
}

export function getPendingRequestTtlOptions({
  dryRunResponse,
  maxDuration,
}: CheckoutTiming): DurationOption[] {
  return maxDuration ? getPendingRequestDurationOptions(dryRunResponse.created, maxDuration.value) : [];
}

function startAt(dryRunResponse: UiAccessRequest, startTime: Date | undefined): CheckoutTiming {
  const start = getSelectedStart(dryRunResponse, startTime);
  return endAt(dryRunResponse, startTime, getDefaultAccessEndOption(start, dryRunResponse));
}

/** The request waits as long as it can. */
function endAt(
  dryRunResponse: UiAccessRequest,
  startTime: Date | undefined,
  maxDuration: DurationOption | undefined,
): CheckoutTiming {
  const timing = { dryRunResponse, startTime, maxDuration };
  return { ...timing, pendingRequestTtl: getPendingRequestTtlOptions(timing).at(-1) };
}

type RequestedTimes = Pick<
  CreateAccessRequestRequest,
  'assumeStartTime' | 'maxDuration' | 'requestTtl' | 'timing'
>;

/** Asks for the most that any cluster allows; the answer tells what this one does. */
export function getDryRunTimes(): RequestedTimes {
  const start = new Date();
  return {
    maxDuration: toTimestamp(start.getTime() + 7 * DayInMs),
    timing: makeScheduledTiming(start, start.getTime() + 14 * DayInMs),
  };
}

export function getRequestedTimes({
  dryRunResponse,
  startTime,
  maxDuration,
  pendingRequestTtl,
}: CheckoutTiming): RequestedTimes {
  return {
    assumeStartTime: toTimestamp(startTime?.getTime()),
    maxDuration: toTimestamp(maxDuration?.value),
    requestTtl: toTimestamp(pendingRequestTtl?.value),
    timing:
      dryRunResponse.timing && maxDuration
        ? makeScheduledTiming(getSelectedStart(dryRunResponse, startTime), maxDuration.value)
        : undefined,
  };
}

function makeScheduledTiming(start: Date, end: number): AccessRequestTiming {
  return {
    scheduled: { start: Timestamp.fromDate(start), duration: BigInt(end - start.getTime()) },
  };
}

function toTimestamp(time: number | undefined): Timestamp | undefined {
  return time === undefined ? undefined : Timestamp.fromDate(new Date(time));
}
