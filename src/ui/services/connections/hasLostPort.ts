import type { LocalGateway } from '../clusters/clustersState';
import { type GatewayConnectionParams, isGatewayFor } from '../clusters/gatewayTarget';

/** A tab, or an entry of the connections, that remembers the port of its local proxy. */
export type PortClaim = GatewayConnectionParams & { port?: string; gatewayUri?: string };

/**
 * Programs know a target by its port. Whoever gets one takes it from all others, or the next start could lead those
 * programs to what was there before.
 */
export function hasLostPort(claim: PortClaim, gateways: Iterable<LocalGateway>): boolean {
  if (!claim.port) return false;
  return [...gateways].some(
    (gateway) =>
      gateway.localPort === claim.port && gateway.uri !== claim.gatewayUri && !isGatewayFor(claim, gateway),
  );
}
