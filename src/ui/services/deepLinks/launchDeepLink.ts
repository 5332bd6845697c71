import type { DeepLinkParseResult, DeepLinkUrl } from '#common/deepLink';
import { getErrorMessage } from '#common/error';
import { type RootClusterUri, routing } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { askToLogIn } from '../dialogs/askToLogIn';
import { createAuthorizeWebSessionDocument } from '../documents/createDocument';
import type { DocumentsService } from '../documents/documentsService';

/** Decides where the user ends up, also when it leads nowhere. */
let newestLink: DeepLinkUrl | undefined;

/** Does what a `varnek://` link says, or tells why not. */
export async function launchDeepLink(context: AppContext, result: DeepLinkParseResult): Promise<void> {
  const { notificationsService, modalsService, mainProcessClient } = context;
  if (result.status === 'error') {
    const description = describeProblem(result);
    notificationsService.notifyWarning({ title: 'Cannot open the link', description });
    return;
  }

  const { url } = result;
  newestLink = url;
  modalsService.cancelAndCloseAll();
  switch (url.pathname) {
    case '/nodeshare':
      if (mainProcessClient.getRuntimeSettings().platform === 'win32') {
        notificationsService.notifyWarning('Nodeshare is not supported on Windows.');
        return;
      }
      await openInCluster(context, url, (rootClusterUri, documentsService) =>
        documentsService.openNodeshareDocument({ rootClusterUri }),
      );
      return;
    case '/authenticate_web_device': {
      const { id, token, redirect_uri: redirectUri } = url.searchParams;
      const webSessionRequest = { id, token, username: url.username, redirectUri };
      await openInCluster(context, url, (rootClusterUri, documentsService) => {
        const document = createAuthorizeWebSessionDocument({ rootClusterUri, webSessionRequest });
        documentsService.add(document);
        documentsService.open(document.uri);
      });
      return;
    }
    case '/dore':
      if (!context.doreService.isSupported) {
        notificationsService.notifyWarning('DOre is not supported on this platform.');
        return;
      }
      await openInCluster(context, url, (rootClusterUri, documentsService) => {
        documentsService.openDoreInfoDocument({ rootClusterUri });
      });
  }
}

/** Logs in where that is needed. A user who doesn't is led back, unless another link has taken over. */
async function openInCluster(
  context: AppContext,
  link: DeepLinkUrl,
  open: (rootClusterUri: RootClusterUri, documentsService: DocumentsService) => void,
): Promise<void> {
  const { workspacesService, clustersService } = context;
  const previous = workspacesService.getRootClusterUri();
  const rootClusterUri = routing.ensureRootClusterUri(
    routing.getClusterUri({ rootClusterId: link.hostname }),
  );
  const prefill = { clusterAddress: link.host, username: link.username };

  const isKnown = clustersService.findCluster(rootClusterUri) !== undefined;
  if (isKnown || (await askToLogIn(context.modalsService, { prefill }))) {
    if (newestLink !== link) return;
    const { isAtDesiredWorkspace } = await workspacesService.setActiveWorkspace(rootClusterUri, prefill);
    if (newestLink !== link) return;
    if (isAtDesiredWorkspace) {
      open(rootClusterUri, workspacesService.getWorkspaceDocumentService(rootClusterUri));
      return;
    }
  }
  if (newestLink === link && previous) await workspacesService.setActiveWorkspace(previous);
}

function describeProblem(problem: Extract<DeepLinkParseResult, { status: 'error' }>): string {
  switch (problem.reason) {
    case 'unknown-protocol':
      return 'The URL of the link is of an unknown protocol.';
    case 'unsupported-url':
      return 'The received link does not point at a resource or an action that can be launched from a link. Either this version of Varnek Lumio does not support it or the link is incorrect.';
    case 'malformed-url':
      return `The URL of the link appears to be malformed. ${getErrorMessage(problem.error)}`;
  }
}
