import type { ServerCredentials } from '@grpc/grpc-js';
import { GrpcCertName, generateAndSaveGrpcCert, readGrpcCert } from './certificateFiles';
import {
  createInsecureServerCredentials,
  createServerCredentials,
  type LinkSettings,
  shouldEncryptConnection,
} from './credentials';

/** The pty host's credentials for its server, which only the bridge may call. */
export async function createGrpcCredentials(settings: LinkSettings): Promise<ServerCredentials> {
  if (!shouldEncryptConnection(settings)) return createInsecureServerCredentials();
  const [own, bridge] = await Promise.all([
    generateAndSaveGrpcCert(settings.certsDir, GrpcCertName.Shared),
    readGrpcCert(settings.certsDir, GrpcCertName.Renderer),
  ]);
  return createServerCredentials(own, bridge);
}
