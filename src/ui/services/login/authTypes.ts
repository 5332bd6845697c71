import type { AuthSettings } from '#gen/varnek/lib/orvane/v1/auth_settings';

export type AuthType = 'passwordless' | 'sso' | 'local';

/** The way to log in that a cluster puts first. */
export function getPrimaryAuthType({ localConnectorName, authType }: AuthSettings): AuthType {
  if (localConnectorName === 'passwordless') return 'passwordless';
  return ['github', 'oidc', 'saml'].includes(authType) ? 'sso' : 'local';
}

/** The other ways that a cluster with local users offers, in the order in which they are shown. */
export function getOtherAuthTypes(settings: AuthSettings): AuthType[] {
  const offered: AuthType[] = ['local'];
  if (settings.authProviders.length > 0) offered.unshift('sso');
  if (settings.allowPasswordless) offered.unshift('passwordless');
  const primary = getPrimaryAuthType(settings);
  return offered.filter((type) => type !== primary);
}
