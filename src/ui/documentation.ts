import { DOCUMENTATION_HOST, DOCUMENTATION_URL } from '#common/documentation';
import type { Platform } from '#common/runtimeSettings';

const MAKER_URL = `https://${DOCUMENTATION_HOST}`;

export const CONFIG_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#configuration`;

export const USAGE_DATA_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#telemetry`;

export const ZEQ_OUTSIDE_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#using-zeq-outside-of-varnek-lumio`;

export const TUNNEL_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#creating-an-authenticated-tunnel`;

export const NODESHARE_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#nodeshare-prerequisites`;

export const COMPATIBILITY_DOCUMENTATION_URL = `${MAKER_URL}/docs/upgrading/compatibility/`;

export const GUI_CLIENTS_DOCUMENTATION_URL = `${MAKER_URL}/docs/connect-your-client/gui-clients/`;

export const DEVICE_ENROLLMENT_DOCUMENTATION_URL = `${MAKER_URL}/docs/zero-trust-access/device-trust/device-management/#create-a-device-enrollment-token`;

export const MANAGED_UPDATES_DOCUMENTATION_URL = `${MAKER_URL}/docs/upgrading/client-tools-managed-updates/`;

export const UPDATE_SETTINGS_DOCUMENTATION_URL = `${DOCUMENTATION_URL}#managed-updates`;

export const ZEQ_INSTALLATION_DOCUMENTATION_URL = `${MAKER_URL}/docs/installation/#zeq`;

export const KUBE_REQUEST_DOCUMENTATION_URL = `${MAKER_URL}/docs/identity-governance/access-requests/resource-requests/#search-for-kubernetes-resources`;

export const DORE_DOCUMENTATION_URL = `${MAKER_URL}/docs/connect-your-client/dore/`;

/** The section about connecting to an SSH server. */
export const DORE_SSH_DOCUMENTATION_URL = `${DORE_DOCUMENTATION_URL}#connect-to-an-ssh-server`;

export const DORE_APPS_DOCUMENTATION_URL = `${MAKER_URL}/docs/enroll-resources/application-access/guides/dore/`;

export const DORE_WEB_APPS_DOCUMENTATION_URL = `${DORE_APPS_DOCUMENTATION_URL}#accessing-web-apps-through-dore`;

export const DORE_CIDR_DOCUMENTATION_URL = `${DORE_APPS_DOCUMENTATION_URL}#configuring-ipv4-cidr-range`;

export const NEW_BUG_URL =
  'https://code.varnek.example/halvern/lumio/issues/new?labels=bug&template=bug_report.md';

export const COMMUNITY_URL = 'https://code.varnek.example/halvern/lumio/discussions';

export const SIGN_UP_URL = `${MAKER_URL}/signup/`;

/** The page with all versions of the client tools for the platform. */
export function buildDownloadUrl(platform: Platform): string {
  const os = platform === 'win32' ? 'windows' : platform;
  return `${MAKER_URL}/download/client-tools/?os=${os}`;
}

/** What is new in a version. */
export function buildReleaseNotesUrl(version: string): string {
  return `https://code.varnek.example/halvern/lumio/releases/tag/v${encodeURIComponent(version)}`;
}
