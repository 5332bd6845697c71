import { routing, type WindowsDesktopUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { createDesktopSessionDocument } from '../documents/createDocument';
import type { LaunchTelemetry } from './launchTelemetry';

/** A desktop has one tab for each login. */
export async function connectToWindowsDesktop(
  { workspacesService }: AppContext,
  { uri: desktopUri, login }: { uri: WindowsDesktopUri; login: string },
  { origin }: LaunchTelemetry,
): Promise<void> {
  const rootClusterUri = routing.ensureRootClusterUri(desktopUri);
  const { isAtDesiredWorkspace } = await workspacesService.setActiveWorkspace(rootClusterUri);
  if (!isAtDesiredWorkspace) return;
  workspacesService.getWorkspaceDocumentService(rootClusterUri).openExistingOrAddNew(
    (document) =>
      document.kind === 'doc.desktop_session' &&
      document.desktopUri === desktopUri &&
      document.login === login,
    () => createDesktopSessionDocument({ desktopUri, login, origin }),
  );
}
