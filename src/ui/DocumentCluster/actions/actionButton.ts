import type { LaunchTelemetry } from '../../services/launchers/launchTelemetry';

/** All actions are equally wide, so that the rows of the list line up. */
export const buttonWidth = 124;

export const telemetry: LaunchTelemetry = { origin: 'resource_table' };

export function toLoginItems(logins: readonly string[]): { login: string; url: string }[] {
  return logins.map((login) => ({ login, url: '' }));
}
