import { type ChannelCredentials, Client, credentials } from '@grpc/grpc-js';
import { GrpcTransport } from '@protobuf-ts/grpc-transport';
import type { RpcInterceptor } from '@protobuf-ts/runtime-rpc';

/** One connection to a process on this computer; proxies of the environment are no road to it. */
export function createGrpcClient(address: string, channelCredentials: ChannelCredentials): Client {
  return new Client(address, channelCredentials, { 'grpc.enable_http_proxy': 0 });
}

/** Lets generated clients use the connection of a client. */
export function createTransport(client: Client, interceptors: RpcInterceptor[] = []): GrpcTransport {
  return new GrpcTransport({
    host: '',
    // Both are settled by the connection that is handed over.
    channelCredentials: credentials.createInsecure(),
    clientOptions: { channelOverride: client.getChannel() },
    interceptors,
  });
}
