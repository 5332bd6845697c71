import { ChannelCredentials, ServerCredentials } from '@grpc/grpc-js';

/** How the application and the daemon prove to each other who they are. */
export type Link = {
  /** Asked for each connection, because the application may have renewed its certificates since the last one. */
  serverCredentials: () => Promise<ServerCredentials>;
  clientCredentials: () => Promise<ChannelCredentials>;
};

/** On a socket that its owner alone can open, the file system says who may connect. */
export function makePlainLink(): Link {
  const server = ServerCredentials.createInsecure();
  return {
    serverCredentials: async () => server,
    clientCredentials: async () => ChannelCredentials.createInsecure(),
  };
}
