import { isolateDirection } from '#common/isolateDirection';
import type { ServerUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { createZeqNodeDocument } from '../documents/createDocument';
import type { LaunchTelemetry } from './launchTelemetry';
import { openTabInWorkspace } from './openTabInWorkspace';

/** Opens a new terminal on the server each time. */
export async function connectToServer(
  context: AppContext,
  { uri, hostname, login }: { uri: ServerUri; hostname: string; login: string },
  telemetry: LaunchTelemetry,
): Promise<void> {
  const document = createZeqNodeDocument(uri, telemetry);
  await openTabInWorkspace(context, uri, {
    ...document,
    title: `${isolateDirection(login)}@${isolateDirection(hostname)}`,
    login,
  });
}
