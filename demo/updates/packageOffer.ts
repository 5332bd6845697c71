import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { type DownloadOffer, sendSlowly } from '../downloadHost';
import { buildPackage } from './buildPackage';

/** Offers a package of the application in every version, and its checksum beside it. */
export function makePackageOffer(directory: string): DownloadOffer {
  return async (path, response) => {
    const [, file, version, isChecksum] =
      /^\/(varnek-lumio_([\w.+-]+)_amd64\.deb)(\.sha512)?$/.exec(path) ?? [];
    if (!file || !version) return false;

    const content = await readFile(await buildPackage(directory, version));
    if (isChecksum) response.end(`${createHash('sha512').update(content).digest('hex')}  ${file}\n`);
    else await sendSlowly(content, response, { pieces: 16, pauseMs: 250 });
    return true;
  };
}
