import { ShellApp } from '#src/shell/app';
import { getAppPaths } from '#src/shell/appPaths';
import { readAppFacts } from './appFacts';
import { getPlatform } from './platform';
import { getSessionDataPath } from './runtimeSettings/sessionDataPath';
import { showDialogWithError } from './showDialogWithError';
import { initializeApp } from './startUp';

const { name, version } = readAppFacts();
const platform = getPlatform();
const appPaths = getAppPaths({ appName: name, platform, env: process.env });
const sessionData = getSessionDataPath({ appName: name, platform, env: process.env, homeDir: appPaths.home });
const app = new ShellApp({ name, version, paths: { ...appPaths, sessionData } });

try {
  if (await app.requestSingleInstanceLock(process.argv)) {
    await initializeApp(app, platform);
  } else {
    console.log('Attempted to open a second instance of the app, exiting.');
    app.exit(1);
  }
} catch (error) {
  await showDialogWithError('Could not initialize the app', error);
  app.exit(1);
}
