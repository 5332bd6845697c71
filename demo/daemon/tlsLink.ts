import { X509Certificate } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import tls from 'node:tls';
import { ChannelCredentials } from '@grpc/grpc-js';
import { getErrorMessage, isErrnoException } from '#common/error';
import { writeFileAtomically } from '../profiles/files';
import { makeCertificate } from './certificate';
import type { Link } from './link';

const lookAgainMs = 50;

/**
 * Mutual TLS with the certificates that every process of the application puts into one directory. The window makes
 * a new one each time its page loads, so they are read anew for each connection.
 */
export async function makeTlsLink(directory: string): Promise<Link> {
  const { privateKey, certificate } = await makeCertificate();
  await writeFileAtomically(path.join(directory, 'zeqd.crt'), certificate);
  const readClientCertificate = async (file: string) =>
    new X509Certificate(await readWhenPresent(path.join(directory, file)));

  /** Compares whole certificates: they all have the same name, so that a chain would not tell them apart. */
  async function isKnown(connection: tls.TLSSocket): Promise<boolean> {
    const shown = connection.getPeerX509Certificate();
    const known = await Promise.all(['main-process.crt', 'renderer.crt'].map(readClientCertificate));
    return shown !== undefined && known.some(({ raw }) => raw.equals(shown.raw));
  }

  return {
    makeListener: (accept) =>
      tls.createServer(
        {
          key: privateKey,
          cert: certificate,
          ALPNProtocols: ['h2'],
          requestCert: true,
          rejectUnauthorized: false,
        },
        async (connection) => {
          connection.on('error', () => connection.destroy());
          try {
            if (!(await isKnown(connection))) throw new Error('its certificate is unknown');
            accept(connection);
          } catch (error) {
            console.error(`Turned a connection away: ${getErrorMessage(error)}`);
            connection.destroy();
          }
        },
      ),
    async clientCredentials() {
      const application = await readWhenPresent(path.join(directory, 'renderer.crt'));
      return ChannelCredentials.createSsl(application, Buffer.from(privateKey), Buffer.from(certificate));
    },
  };
}

/** The other processes write their certificates when they start, some of them after the daemon. */
async function readWhenPresent(file: string): Promise<Buffer> {
  for (;;) {
    const content = await readIfPresent(file);
    if (content.length > 0) return content;
    await sleep(lookAgainMs);
  }
}

async function readIfPresent(file: string): Promise<Buffer> {
  try {
    return await readFile(file);
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return Buffer.of();
    throw error;
  }
}
