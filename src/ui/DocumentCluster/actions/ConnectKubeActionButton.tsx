import type { KubeUri } from '#common/uri/routing';
import { ButtonBorder } from '#design/Button';
import type { Kube } from '#gen/varnek/lib/orvane/v1/kube';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToKube } from '../../services/launchers/connectToKube';
import { buttonWidth, telemetry } from './actionButton';

export function ConnectKubeActionButton({ kube }: { kube: Kube }) {
  const context = useAppContext();
  const connect = () => void connectToKube(context, { uri: kube.uri as KubeUri }, telemetry);
  return (
    <ButtonBorder size="small" textTransform="none" width={buttonWidth} onClick={connect}>
      Connect
    </ButtonBorder>
  );
}
