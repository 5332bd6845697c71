import type { KubeUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { createGatewayKubeDocument } from '../documents/createDocument';
import type { LaunchTelemetry } from './launchTelemetry';
import { openTabInWorkspace } from './openTabInWorkspace';

/** Opens a new shell for the Kubernetes cluster each time. */
export async function connectToKube(
  context: AppContext,
  { uri }: { uri: KubeUri },
  { origin }: LaunchTelemetry,
): Promise<void> {
  await openTabInWorkspace(context, uri, createGatewayKubeDocument({ targetUri: uri, origin }));
}
