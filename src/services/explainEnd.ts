import { InterceptingCall, type Interceptor, status } from '@grpc/grpc-js';
import { describeEnd, type HelperProcess } from '#common/helperProcess';
import { settlesWithin } from '#src/system/settlesWithin';

/** Each settles when its process has ended, by itself or with the application. */
export type HelperEnds = Record<HelperProcess, Promise<void>>;

/** The connections of a process break a moment before its end is known. */
const END_KNOWN_WITHIN_MS = 200;

/** Lets calls that nobody answers because the helper has ended say so. */
export function explainEnd(helper: HelperProcess, ends: HelperEnds): Interceptor {
  return (options, nextCall) =>
    new InterceptingCall(nextCall(options), {
      start: (metadata, _listener, next) =>
        next(metadata, {
          async onReceiveStatus(received, deliver) {
            const hasEnded =
              received.code === status.UNAVAILABLE &&
              (await settlesWithin(ends[helper], END_KNOWN_WITHIN_MS));
            deliver(hasEnded ? { ...received, details: explain(helper) } : received);
          },
        }),
    });
}

/** Fails when the helper ends. A call that waits until the helper is ready would go on waiting. */
export async function failAtEnd(helper: HelperProcess, ends: HelperEnds): Promise<never> {
  await ends[helper];
  throw new Error(explain(helper));
}

function explain(helper: HelperProcess): string {
  const { title, advice } = describeEnd(helper);
  return `${title}. ${advice}`;
}
