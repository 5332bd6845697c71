import type { Socket } from 'node:net';
import type { GatewayCLICommand } from '#gen/varnek/lib/orvane/v1/gateway';

/** Where a program reaches a gateway, and which part of the target it gets there. */
export type GatewayPlace = {
  host: string;
  port: string;
  /** The name of the database, or the application's port. */
  subresource: string;
};

/** What stands behind a gateway. */
export type Target = {
  name: string;
  protocol: string;
  /** Fails for a part that the target doesn't have. */
  checkSubresource?(name: string): void;
  /** Talks to a program on this computer until one of the two has enough. */
  accept(connection: Socket, place: GatewayPlace): void;
  /** Tells a program that it may not go on, where that takes more than the end of the connection. */
  refuse?(connection: Socket): void;
  /** Makes the command of a client; where that needs a file, it is written first. */
  prepareClient?(place: GatewayPlace): Promise<GatewayCLICommand>;
  /** Gives back what the target holds on this computer. */
  close?(): Promise<void>;
};
