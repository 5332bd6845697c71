import { useAgentProperties } from '../useAgentFacts';

export function ClusterAndHostnameCopy() {
  const { hostname, clusterName } = useAgentProperties();
  return (
    <>
      The setup process will make <strong>{hostname}</strong> available in the <strong>{clusterName}</strong>{' '}
      cluster as an SSH server.
    </>
  );
}
