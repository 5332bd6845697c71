import { CUSTOM_PROTOCOL, type DeepLinkParseResult, type DeepLinkUrl } from '#common/deepLink';
import { getErrorMessage } from '#common/error';

/** Reads a `varnek://` link. Host and port stay as they were written. */
export function parseDeepLink(rawUrl: string): DeepLinkParseResult {
  let url: URL;
  let username: string;
  try {
    url = new URL(rawUrl);
    if (url.protocol !== `${CUSTOM_PROTOCOL}:`) {
      return { status: 'error', reason: 'unknown-protocol', protocol: url.protocol };
    }
    username = decodeURIComponent(url.username);
  } catch (error) {
    // A new error, because the original one contains the link, and with it perhaps a token.
    return { status: 'error', reason: 'malformed-url', error: new TypeError(getErrorMessage(error)) };
  }

  const { host, hostname, port } = url;
  const success = (target: Pick<DeepLinkUrl, 'pathname' | 'searchParams'>): DeepLinkParseResult => ({
    status: 'success',
    url: { host, hostname, port, username, ...target } as DeepLinkUrl,
  });
  switch (url.pathname) {
    case '/nodeshare':
    case '/dore':
      return success({ pathname: url.pathname, searchParams: {} });
    case '/authenticate_web_device': {
      const id = url.searchParams.get('id');
      const token = url.searchParams.get('token');
      if (!id || !token) {
        const error = new TypeError(
          'id and token must be included in the deep link for authenticating a web device',
        );
        return { status: 'error', reason: 'malformed-url', error };
      }
      const redirectUri = url.searchParams.get('redirect_uri') ?? undefined;
      return success({ pathname: url.pathname, searchParams: { id, token, redirect_uri: redirectUri } });
    }
    default:
      return { status: 'error', reason: 'unsupported-url' };
  }
}

export function findCustomProtocolUrlInArgv(argv: readonly string[]): string | undefined {
  return argv.find((argument) => argument.startsWith(`${CUSTOM_PROTOCOL}://`));
}
