import { ChannelCredentials, ServerCredentials } from '@grpc/grpc-js';
import type { RuntimeSettings } from '#common/runtimeSettings';
import type { KeyPair } from './certificate';

/** What decides how the processes of one run reach each other. */
export type LinkSettings = Pick<RuntimeSettings, 'certsDir'> & {
  zeqd: Pick<RuntimeSettings['zeqd'], 'requestedNetworkAddress'>;
};

/** Checks one address for all connections of a run: Unix sockets are private to the user, TCP ports are not. */
export function shouldEncryptConnection({ zeqd }: LinkSettings): boolean {
  return new URL(zeqd.requestedNetworkAddress).protocol !== 'unix:';
}

export function createClientCredentials(own: KeyPair, peerCert: Buffer): ChannelCredentials {
  return ChannelCredentials.createSsl(peerCert, own.key, own.cert);
}

/** Refuses every client whose certificate is not the peer's. */
export function createServerCredentials(own: KeyPair, peerCert: Buffer): ServerCredentials {
  return ServerCredentials.createSsl(peerCert, [{ private_key: own.key, cert_chain: own.cert }], true);
}

export function createInsecureClientCredentials(): ChannelCredentials {
  return ChannelCredentials.createInsecure();
}

export function createInsecureServerCredentials(): ServerCredentials {
  return ServerCredentials.createInsecure();
}
