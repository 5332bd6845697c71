import type { AppUpdateInfo } from '#common/appUpdate';
import { staticConfig } from '#common/staticConfig';

/** The host that an update comes from, if that isn't the maker's own. */
export function getForeignDownloadHost({ url }: AppUpdateInfo): string | undefined {
  const { host } = new URL(url);
  return host === new URL(staticConfig.cdnAddress).host ? undefined : host;
}
