type ClusterAndHostnameCopyProps = { clusterName: string; hostname: string };

export function ClusterAndHostnameCopy({ clusterName, hostname }: ClusterAndHostnameCopyProps) {
  return (
    <>
      The setup process will make <strong>{hostname}</strong> available in the <strong>{clusterName}</strong>{' '}
      cluster as an SSH server.
    </>
  );
}
