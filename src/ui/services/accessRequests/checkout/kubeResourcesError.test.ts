import { expect, test } from 'vitest';
import { checkSupportForKubeResources } from './kubeResourcesError';

const refusal = 'Your Request.kubernetes_resources has other Allowed Kinds for the requested roles: ';

test.each([
  [`${refusal}kube-access: pod, ops: deployment`, true, false],
  [`${refusal}kube-access: pod, ns-access: namespace`, true, true],
  [`${refusal.replace('requested', 'requestable')}ops: pod kube_cluster`, true, true],
  [refusal, false, true],
  ['request.kubernetes_resources: allowed kinds', false, true],
  ['Requested roles: ops: pod', false, true],
])('reads from "%s" whether namespaces can be requested', (message, isError, isSupported) => {
  expect(checkSupportForKubeResources(message)).toEqual({
    isRequestKubeResourceError: isError,
    requestKubeResourceSupported: isSupported,
  });
});
