import { useCallback } from 'react';
import type { AppUri } from '#common/uri/routing';
import { ButtonSecondary } from '#design/Button';
import type { App } from '#gen/varnek/lib/orvane/v1/app';
import { MenuLogin } from '#shared/components/LoginMenus';
import type { Outcome } from '#shared/libs/newestRun';
import { useAppContext } from '../hooks/useAppContext';
import { useLogger } from '../hooks/useLogger';
import { formatPortRange } from '../services/apps/appAddress';
import { setUpAppGateway } from '../services/launchers/connectToApp';

type OpenNewConnectionProps = {
  appUri: AppUri;
  currentPort: string;
  fetchApp(): Promise<Outcome<App>>;
};

/** Opens another tab for a different port of the same application. The user can also type a port that isn't listed. */
export function OpenNewConnection({ appUri, currentPort, fetchApp }: OpenNewConnectionProps) {
  const context = useAppContext();
  const logger = useLogger('AppGateway');

  const getPorts = useCallback(async () => {
    const [app, error] = await fetchApp();
    if (!app) throw error;
    return app.tcpPorts
      .filter(({ port, endPort }) => endPort !== 0 || String(port) !== currentPort)
      .map((range) => ({ login: formatPortRange(range), url: '' }));
  }, [fetchApp, currentPort]);

  function connect(text: string) {
    const [firstPort = ''] = text.split('-');
    const targetPort = Number.parseInt(firstPort, 10);
    if (Number.isNaN(targetPort)) {
      logger.error('Not a number', text);
      return;
    }
    void setUpAppGateway(context, appUri, {
      telemetry: { origin: 'resource_table' },
      targetPort,
      targetProtocol: 'TCP',
    });
  }

  return (
    <MenuLogin
      buttonText="Open New Connection"
      ButtonComponent={ButtonSecondary}
      textTransform="none"
      placeholder="Pick target port"
      anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}
      transformOrigin={{ vertical: 'top', horizontal: 'left' }}
      getLoginItems={getPorts}
      onSelect={(_, port) => connect(port)}
    />
  );
}
