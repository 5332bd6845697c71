import { publicAddrWithTargetPort } from '../apps/appAddress';
import { getTargetNameFromUri } from '../clusters/gatewayTarget';
import type { ReloginReason } from '../dialogs/dialog';

/** Names what the user was connecting to when the login turned out to have expired. */
export function getTargetDesc(reason: ReloginReason): { name: string; user?: string } {
  switch (reason.kind) {
    case 'reason.gateway-cert-expired': {
      const { gateway, targetUri } = reason;
      if (!gateway) return { name: getTargetNameFromUri(targetUri) };
      return { name: gateway.targetName, user: gateway.targetUser || undefined };
    }
    case 'reason.dore-cert-expired':
      return {
        name: reason.routeToApp
          ? publicAddrWithTargetPort(reason.routeToApp)
          : getTargetNameFromUri(reason.targetUri),
      };
  }
}
