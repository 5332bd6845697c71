import type { App, PortRange, RouteToApp } from '#gen/varnek/lib/orvane/v1/app';
import { isLLM, isMcp, isTcp } from './appKind';

/** The text before the first "://"; empty without one. */
export function getAppUriScheme(endpointUri: string): string {
  return endpointUri.slice(0, Math.max(0, endpointUri.indexOf('://')));
}

/** The address that the interface shows for the application. */
export function getAppAddrWithProtocol(app: Pick<App, 'publicAddr' | 'endpointUri'>): string {
  const { publicAddr, endpointUri } = app;
  if (!publicAddr) return endpointUri;
  if (endpointUri.startsWith('cloud://')) return `cloud://${publicAddr}`;
  if (isTcp(app) || isMcp(app) || isLLM(app)) return `${getAppUriScheme(endpointUri)}://${publicAddr}`;
  return publicAddr.startsWith('https://') ? publicAddr : `https://${publicAddr}`;
}

export function formatPortRange({ port, endPort }: PortRange): string {
  return endPort === 0 ? `${port}` : `${port}-${endPort}`;
}

export function publicAddrWithTargetPort({ publicAddr, targetPort }: RouteToApp): string {
  return targetPort ? `${publicAddr}:${targetPort}` : publicAddr;
}

/** The address by which other programs reach the application while DOre runs. */
export function appToAddrToCopy({ publicAddr }: Pick<App, 'publicAddr'>, targetPort?: number): string {
  return targetPort ? `${publicAddr}:${targetPort}` : publicAddr;
}
