import type { ChannelCredentials } from '@grpc/grpc-js';
import { GrpcCertName, generateAndSaveGrpcCert, readGrpcCert } from './certificateFiles';
import {
  createClientCredentials,
  createInsecureClientCredentials,
  type LinkSettings,
  shouldEncryptConnection,
} from './credentials';

/** The main process's credentials for its calls to the daemon. */
export async function createGrpcCredentials(settings: LinkSettings): Promise<ChannelCredentials> {
  if (!shouldEncryptConnection(settings)) return createInsecureClientCredentials();
  const { certsDir } = settings;
  const [own, zeqd] = await Promise.all([
    generateAndSaveGrpcCert(certsDir, GrpcCertName.MainProcess),
    readGrpcCert(certsDir, GrpcCertName.Zeqd),
    // The daemon must find the certificates of both its clients when the first of them connects.
    readGrpcCert(certsDir, GrpcCertName.Renderer),
  ]);
  return createClientCredentials(own, zeqd);
}
