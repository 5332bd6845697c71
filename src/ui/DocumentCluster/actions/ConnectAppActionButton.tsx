import { Box } from '#design/Box';
import { ButtonBorder } from '#design/Button';
import { ButtonWithMenu, MenuItem, MenuItemSectionSeparator } from '#design/Menu';
import { AwsLaunchButton } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import {
  AppSubKind,
  doesMcpAppSupportGateway,
  getAppProtocol,
  isLLM,
  isMcp,
  isWebApp,
} from '../../services/apps/appKind';
import {
  getAwsAppLaunchUrl,
  getAwsIcLaunchUrl,
  getSamlAppSsoUrl,
  getWebAppLaunchUrl,
} from '../../services/apps/appLaunchUrl';
import { getAppLauncherArgs } from '../../services/dore/launcherArgs';
import { setUpAppGateway } from '../../services/launchers/connectToApp';
import { captureAppLaunchInBrowser } from '../../services/launchers/launchAppInBrowser';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { AvailableTargetPorts } from './AvailableTargetPorts';
import { buttonWidth, telemetry } from './actionButton';
import { ConnectButton } from './ConnectButton';

/** Opens the application in the browser, through DOre or on a port of this computer, whatever its kind needs. */
export function ConnectAppActionButton({ app }: { app: ResourceOfKind<'app'> }) {
  const context = useAppContext();
  const cluster = context.clustersService.findClusterByResource(app.uri);
  const rootCluster = context.clustersService.findRootClusterByResource(app.uri);
  if (!cluster || !rootCluster) return null;
  const clusters = { cluster, rootCluster };
  const appName = app.friendlyName || app.name;
  const menuLabel = `Open menu of ${appName}`;

  const reportLaunch = () => captureAppLaunchInBrowser(context, app, telemetry);
  const setUpGateway = (targetPort = app.tcpPorts[0]?.port) =>
    void setUpAppGateway(context, app.uri, {
      telemetry,
      targetPort,
      targetProtocol: getAppProtocol(app.endpointUri),
      llmFormat: app.llmFormat,
      llmProvider: app.llmProvider,
    });

  if (app.awsConsole) {
    return (
      <AwsLaunchButton
        aria-label={`Launch ${appName}`}
        width={buttonWidth}
        awsRoles={app.awsRoles}
        getLaunchUrl={(arn) => getAwsAppLaunchUrl(app, clusters, arn)}
        onLaunchUrl={reportLaunch}
      />
    );
  }
  if (app.subKind === AppSubKind.AwsIcAccount) {
    return (
      <AwsLaunchButton
        aria-label={`Launch ${appName}`}
        width={buttonWidth}
        isAwsIdentityCenterApp
        awsRoles={app.permissionSets.map(({ name }) => ({
          name,
          arn: name,
          display: name,
          accountId: app.name,
          requiresRequest: false,
        }))}
        getLaunchUrl={(name) => getAwsIcLaunchUrl(app, name)}
        onLaunchUrl={reportLaunch}
      />
    );
  }
  if (app.samlApp) {
    return (
      <ButtonBorder
        as="a"
        size="small"
        textTransform="none"
        width={buttonWidth}
        href={getSamlAppSsoUrl(app, rootCluster)}
        target="_blank"
        rel="noreferrer"
        aria-label={`Log In to ${appName}`}
        title="Log in to the SAML application in the browser"
        onClick={reportLaunch}
      >
        Log In
      </ButtonBorder>
    );
  }
  if (isMcp(app) && !doesMcpAppSupportGateway(app)) return <Box width={buttonWidth} />;
  if (isMcp(app) || isLLM(app))
    return <ConnectButton resourceName={appName} onClick={() => setUpGateway()} />;
  if (isWebApp(app)) {
    return (
      <ButtonWithMenu
        text="Launch"
        aria-label={`Launch ${appName}`}
        menuLabel={menuLabel}
        as="a"
        size="small"
        textTransform="none"
        width={buttonWidth}
        href={getWebAppLaunchUrl(app, clusters)}
        target="_blank"
        rel="noreferrer"
        title="Launch the app in the browser"
        onClick={reportLaunch}
      >
        <MenuItem onClick={() => setUpGateway()}>Set up connection</MenuItem>
      </ButtonWithMenu>
    );
  }
  const connectWithDore = (targetPort?: number) =>
    void context.doreService.launch(getAppLauncherArgs(app, targetPort));
  return (
    <ButtonWithMenu
      text="Connect"
      aria-label={`Connect to ${appName}`}
      menuLabel={menuLabel}
      size="small"
      textTransform="none"
      width={buttonWidth}
      onClick={() => connectWithDore()}
    >
      <MenuItem onClick={() => setUpGateway()}>Connect without DOre</MenuItem>
      {app.tcpPorts.length > 0 && (
        <>
          <MenuItemSectionSeparator />
          <AvailableTargetPorts tcpPorts={app.tcpPorts} onItemClick={connectWithDore} />
        </>
      )}
    </ButtonWithMenu>
  );
}
