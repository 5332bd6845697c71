import type { JsonValue } from '@protobuf-ts/runtime';

const cluster = '/clusters/access.halden.example';
const database = `${cluster}/dbs/billing-staging`;
const app = {
  name: 'message-broker',
  publicAddr: 'message-broker.halden.example',
  clusterName: 'halden',
  uri: `${cluster}/apps/message-broker`,
  targetPort: 8080,
};

/** A realistic request for each callback, used when none is given. */
export const callbackSamples: Record<string, JsonValue> = {
  Relogin: { rootClusterUri: cluster, gatewayCertExpired: { gatewayUri: '', targetUri: database } },
  SendNotification: {
    cannotProxyDoreConnection: {
      targetUri: app.uri,
      routeToApp: app,
      invalidLocalPort: { tcpPorts: [{ port: 5672 }, { port: 15672, endPort: 15680 }] },
    },
  },
  SendPendingHeadlessAuthentication: {
    rootClusterUri: cluster,
    headlessAuthenticationId: '7d6c2f0a-93f5-5c0e-8f0e-0b7a4f1f5d3e',
    headlessAuthenticationClientIp: '203.0.113.24',
  },
  PromptMFA: {
    clusterUri: cluster,
    reason: 'MFA is required to connect to billing-prod',
    totp: true,
    webauthn: true,
  },
  PromptHardwareKeyPIN: { proxyHostname: 'access.halden.example', command: 'zeq ssh root@billing-prod-01' },
  PromptHardwareKeyTouch: { proxyHostname: 'access.halden.example', command: 'zeq ssh root@billing-prod-01' },
  PromptHardwareKeyPINChange: { proxyHostname: 'access.halden.example' },
  ConfirmHardwareKeySlotOverwrite: {
    proxyHostname: 'access.halden.example',
    message: 'The slot 9a of your key holds a certificate of another program. Overwrite it?',
  },
  GetUsageReportingSettings: {},
  ReportUnexpectedDoreShutdown: { error: 'the network interface was removed' },
  ReportDoreSessionExpired: { rootClusterUris: [cluster], hostname: 'billing-prod-01.halden' },
};
