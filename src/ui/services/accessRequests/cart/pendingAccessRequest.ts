import type {
  AppUri,
  DatabaseUri,
  KubeResourceNamespaceUri,
  KubeUri,
  ServerUri,
  WindowsDesktopUri,
} from '#common/uri/routing';

/** The cart of a workspace: what the next access request asks for. A request is for resources or for roles. */
export type PendingAccessRequest =
  { kind: 'resource'; resources: Map<string, ResourceRequest> } | { kind: 'role'; roles: Set<string> };

export type ResourceRequest =
  | { kind: 'server'; resource: { uri: ServerUri; hostname: string } }
  | { kind: 'app'; resource: { uri: AppUri; samlApp: boolean } }
  | { kind: 'database'; resource: { uri: DatabaseUri } }
  | {
      kind: 'kube';
      resource: {
        uri: KubeUri;
        /** Without namespaces the request is for the whole cluster. */
        namespaces?: Set<KubeResourceNamespaceUri>;
      };
    }
  | { kind: 'windows_desktop'; resource: { uri: WindowsDesktopUri } };

export function getEmptyPendingAccessRequest(): PendingAccessRequest {
  return { kind: 'resource', resources: new Map() };
}

/** A Kubernetes cluster counts once, whatever was chosen in it. */
export function countItems(cart: PendingAccessRequest): number {
  return cart.kind === 'role' ? cart.roles.size : cart.resources.size;
}
