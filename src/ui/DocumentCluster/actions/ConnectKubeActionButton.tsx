import { useAppContext } from '../../hooks/useAppContext';
import { connectToKube } from '../../services/launchers/connectToKube';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { telemetry } from './actionButton';
import { ConnectButton } from './ConnectButton';

export function ConnectKubeActionButton({ kube }: { kube: ResourceOfKind<'kube'> }) {
  const context = useAppContext();
  const connect = () => void connectToKube(context, kube, telemetry);
  return <ConnectButton resourceName={kube.name} onClick={connect} />;
}
