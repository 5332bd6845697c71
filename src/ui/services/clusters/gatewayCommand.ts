import type { GatewayCLICommand } from '#gen/varnek/lib/orvane/v1/gateway';

/** The name of the client program, which the daemon sends as its first argument. */
export function getCliCommandArgv0({ args }: GatewayCLICommand): string | undefined {
  return args[0];
}

export function getCliCommandArgs({ args }: GatewayCLICommand): string[] {
  return args.slice(1);
}

/** An entry without "=" has no value to send, so it is left out. */
export function getCliCommandEnv({ env }: GatewayCLICommand): Record<string, string> {
  return Object.fromEntries(
    env.flatMap((entry) => {
      const end = entry.indexOf('=');
      return end < 0 ? [] : [[entry.slice(0, end), entry.slice(end + 1)]];
    }),
  );
}
