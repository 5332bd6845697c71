import { createRoot } from 'react-dom/client';
import { getErrorMessage } from '#common/error';
import { Logger } from '#common/logger';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import { App } from './App';

const root = createRoot(document.getElementById('app') ?? document.body);
const logger = new Logger('UI');

try {
  const bridge = await takeBridgeGlobals();
  followTheme(bridge);
  root.render(<App bridge={bridge} />);
} catch (error) {
  logger.error('Could not boot the interface', error);
  root.render(<p>Could not start the application: {getErrorMessage(error)}</p>);
}

/** Takes the bridge's objects out of the reach of scripts that run later. */
async function takeBridgeGlobals(): Promise<BridgeGlobals> {
  const published: Partial<BridgeGlobals> = await globalThis.bridgeGlobals;
  const bridge = { ...published } as BridgeGlobals;
  for (const key of Object.keys(published)) Reflect.deleteProperty(published, key);
  return bridge;
}

function followTheme({ mainProcessClient }: BridgeGlobals): void {
  const apply = ({ shouldUseDarkColors }: { shouldUseDarkColors: boolean }) => {
    document.documentElement.style.colorScheme = shouldUseDarkColors ? 'dark' : 'light';
  };
  apply({ shouldUseDarkColors: mainProcessClient.shouldUseDarkColors() });
  mainProcessClient.subscribeToNativeThemeUpdate(apply);
}
