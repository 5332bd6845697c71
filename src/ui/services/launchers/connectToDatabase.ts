import type { DatabaseUri } from '#common/uri/routing';
import type { AutoUserProvisioning } from '#gen/varnek/lib/orvane/v1/database';
import type { AppContext } from '../appContext';
import { createGatewayDocument } from '../documents/createDocument';
import type { LaunchTelemetry } from './launchTelemetry';
import { openGateway } from './openGateway';

type DatabaseTarget = {
  uri: DatabaseUri;
  name: string;
  protocol: string;
  /** Picked from the list or typed in; can be empty. */
  dbUser: string;
  gcpProjectId?: string;
  autoUserProvisioning?: AutoUserProvisioning;
};

export async function connectToDatabase(
  context: AppContext,
  { uri, name, protocol, dbUser, gcpProjectId, autoUserProvisioning }: DatabaseTarget,
  { origin }: LaunchTelemetry,
): Promise<void> {
  const document = createGatewayDocument({
    targetUri: uri,
    targetName: name,
    targetUser: getTargetUser(protocol, dbUser, gcpProjectId),
    origin,
    autoUserProvisioning,
  });
  await openGateway(context, document);
}

/** Completes the user's name where a kind of database has a rule for it. */
export function getTargetUser(protocol: string, dbUser: string, gcpProjectId?: string): string {
  if (protocol === 'redis') return dbUser || 'default';
  const name = dbUser.trim();
  const isShortName = name !== '' && !name.includes('@');
  return protocol === 'postgres' && gcpProjectId && isShortName ? `${name}@${gcpProjectId}.iam` : dbUser;
}
