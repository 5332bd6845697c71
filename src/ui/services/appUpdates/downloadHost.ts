import type { AppUpdateInfo } from '#common/appUpdate';
import { staticConfig } from '#common/staticConfig';

/** The host that an update comes from, if that isn't the maker's own. */
export function getForeignDownloadHost({ url }: AppUpdateInfo): string | undefined {
  const { host } = new URL(url);
  const { cdnAddress } = staticConfig;
  return cdnAddress && host === new URL(cdnAddress).host ? undefined : host;
}
