import type { WindowsDesktopUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { createDesktopSessionDocument } from '../documents/createDocument';
import type { LaunchTelemetry } from './launchTelemetry';
import { openTabInWorkspace } from './openTabInWorkspace';

/** A desktop has one tab for each login. */
export async function connectToWindowsDesktop(
  context: AppContext,
  { uri: desktopUri, login }: { uri: WindowsDesktopUri; login: string },
  { origin }: LaunchTelemetry,
): Promise<void> {
  await openTabInWorkspace(
    context,
    desktopUri,
    createDesktopSessionDocument({ desktopUri, login, origin }),
    (open) => open.kind === 'doc.desktop_session' && open.desktopUri === desktopUri && open.login === login,
  );
}
