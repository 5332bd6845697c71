import { mkdtemp, rm } from 'node:fs/promises';
import path from 'node:path';
import { Logger } from '#common/logger';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { staticConfig } from '#common/staticConfig';
import { fetchChecksum } from '#src/system/downloads/fetchChecksum';
import { isCorrectAgentVersionAlreadyDownloaded } from './agentBinary';
import { calculateAgentVersion, createAgentTarballName } from './agentVersion';
import type { FileDownloader } from './fileDownloader';
import { unpack } from './unpack';

/** Puts the agent that fits this application in its place, unless it is there already. */
export async function downloadAgent(
  fileDownloader: FileDownloader,
  settings: RuntimeSettings,
  env: NodeJS.ProcessEnv,
): Promise<void> {
  const logger = new Logger('agentDownloader');
  const downloadAddress = getDownloadAddress(settings, env);
  const version = await calculateAgentVersion(settings, env, downloadAddress);
  if (await isCorrectAgentVersionAlreadyDownloaded(settings.agentBinaryPath, version)) {
    logger.info(`Agent v${version} is already downloaded. Skipping.`);
    return;
  }

  const archiveName = createAgentTarballName({ ...settings, version });
  const url = `${downloadAddress}/${archiveName}`;
  const directory = await mkdtemp(path.join(settings.tempDataDir, 'nodeshare-'));
  try {
    const [expected, checksum] = [await fetchChecksum(url), await fileDownloader.run(url, directory)];
    if (checksum !== expected.toLowerCase()) {
      throw new Error(`${archiveName} was damaged or changed on its way here: its checksum is wrong.`);
    }
    await unpack(path.join(directory, archiveName), settings.sessionDataDir);
  } finally {
    await rm(directory, { recursive: true, force: true });
  }
  logger.info(`Downloaded agent v${version}.`);
}

/** Only an application that runs from its sources can be sent elsewhere. */
function getDownloadAddress({ binDir }: RuntimeSettings, env: NodeJS.ProcessEnv): string {
  return (!binDir && env.LUMIO_CDN_ADDRESS) || staticConfig.cdnAddress;
}
