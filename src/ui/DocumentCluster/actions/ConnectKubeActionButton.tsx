import type { KubeUri } from '#common/uri/routing';
import type { Kube } from '#gen/varnek/lib/orvane/v1/kube';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToKube } from '../../services/launchers/connectToKube';
import { telemetry } from './actionButton';
import { ConnectButton } from './ConnectButton';

export function ConnectKubeActionButton({ kube }: { kube: Kube }) {
  const context = useAppContext();
  const connect = () => void connectToKube(context, { uri: kube.uri as KubeUri }, telemetry);
  return <ConnectButton onClick={connect} />;
}
