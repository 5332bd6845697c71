import fs from 'node:fs';
import path from 'node:path';
import { isErrnoException } from '#common/error';
import { replaceFile } from '#src/system/replaceFile';
import { whenFree } from '#src/system/whenFree';
import { type KeyPair, makeCert } from './certificate';

/** The certificate that each process publishes in the certificates directory. */
export enum GrpcCertName {
  Renderer = 'renderer.crt',
  Zeqd = 'zeqd.crt',
  Shared = 'shared.crt',
  MainProcess = 'main-process.crt',
}

/** Creates a key pair for this process and publishes its certificate; the file appears with its full content. */
export async function generateAndSaveGrpcCert(certsDir: string, fileName: GrpcCertName): Promise<KeyPair> {
  const keyPair = await makeCert('localhost', 365);
  await replaceFile(path.join(certsDir, fileName), keyPair.cert);
  return keyPair;
}

/** Waits until another process has published its certificate. */
export async function readGrpcCert(
  certsDir: string,
  fileName: GrpcCertName,
  timeoutMs = 10_000,
): Promise<Buffer> {
  const watcher = fs.watch(certsDir);
  let timer: NodeJS.Timeout | undefined;
  try {
    return await new Promise<Buffer>((resolve, reject) => {
      const check = () =>
        readUnlessMissing(path.join(certsDir, fileName)).then((content) => {
          if (content.length > 0) resolve(content);
        }, reject);
      timer = setTimeout(
        () => reject(new Error(`Could not read ${fileName} certificate within the timeout.`)),
        timeoutMs,
      );
      watcher.on('error', reject);
      // Some systems report a change without the name of the file.
      watcher.on('change', (_type, changed) => {
        if (!changed || changed === fileName) void check();
      });
      void check();
    });
  } finally {
    clearTimeout(timer);
    watcher.close();
  }
}

async function readUnlessMissing(filePath: string): Promise<Buffer> {
  try {
    return await whenFree(() => fs.promises.readFile(filePath));
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return Buffer.alloc(0);
    throw error;
  }
}
