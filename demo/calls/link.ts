import net from 'node:net';
import { ChannelCredentials } from '@grpc/grpc-js';

/** How the application and the daemon make sure of each other. */
export type Link = {
  /** Makes a server that hands over a connection once it is known who is at its other end. */
  makeListener: (accept: (connection: net.Socket) => void) => net.Server;
  /** Credentials for calls to the application. */
  clientCredentials: () => Promise<ChannelCredentials>;
};

/** On a socket that its owner alone can open, the file system says who may connect. */
export function makePlainLink(): Link {
  return {
    makeListener: (accept) => net.createServer(accept),
    clientCredentials: async () => ChannelCredentials.createInsecure(),
  };
}
