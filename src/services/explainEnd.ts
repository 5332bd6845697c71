import { InterceptingCall, type Interceptor, status } from '@grpc/grpc-js';
import { describeEnd, type HelperProcess } from '#common/helperProcess';
import { settlesWithin } from '#src/system/settlesWithin';

/** Each settles when its process has ended, by itself or with the application. */
export type HelperEnds = Record<HelperProcess, Promise<void>>;

/** The connections of a process break a moment before its end is known. */
const END_KNOWN_WITHIN_MS = 200;

/** Lets calls that nobody answers because the helper has ended say so. */
export function explainEnd(helper: HelperProcess, ends: HelperEnds): Interceptor {
  const { title, advice } = describeEnd(helper);
  return (options, nextCall) =>
    new InterceptingCall(nextCall(options), {
      start: (metadata, _listener, next) =>
        next(metadata, {
          async onReceiveStatus(received, deliver) {
            const hasEnded =
              received.code === status.UNAVAILABLE &&
              (await settlesWithin(ends[helper], END_KNOWN_WITHIN_MS));
            deliver(hasEnded ? { ...received, details: `${title}. ${advice}` } : received);
          },
        }),
    });
}
