import type { AppContext } from '../appContext';
import { openInBrowser } from '../openInBrowser';
import type { LaunchTelemetry } from './launchTelemetry';

/** Reports that an application was opened in the browser, which no tab sees. */
export function captureAppLaunchInBrowser(
  { usageService }: AppContext,
  { uri }: { uri: string },
  { origin }: LaunchTelemetry,
): void {
  usageService.captureProtocolUse({ uri, protocol: 'app', origin, accessThrough: 'proxy_service' });
}

export function launchAppInBrowser(
  context: AppContext,
  target: { uri: string },
  launchUrl: string,
  telemetry: LaunchTelemetry,
): void {
  captureAppLaunchInBrowser(context, target, telemetry);
  openInBrowser(launchUrl);
}
