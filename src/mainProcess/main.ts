// The first part of the program: it starts the browser, so whatever is imported here delays the window.
import { createFileStorages } from '#src/services/fileStorage/fileStorages';
import { ShellApp } from '#src/shell/app';
import { getAppPaths } from '#src/shell/appPaths';
import { ShellWindow } from '#src/shell/window';
import { readAppFacts, resourcesDir } from './appFacts';
import { getPlatform } from './platform';
import { getRuntimeSettings } from './runtimeSettings/runtimeSettings';
import { getSessionDataPath } from './runtimeSettings/sessionDataPath';
import { showDialogWithError } from './showDialogWithError';
import { getLastLook } from './windowsManager/lastLook';

const { name, version } = readAppFacts();
const platform = getPlatform();
const appPaths = getAppPaths({ appName: name, platform, env: process.env });
const sessionData = getSessionDataPath({ appName: name, platform, env: process.env, homeDir: appPaths.home });
const app = new ShellApp({ name, version, paths: { ...appPaths, sessionData } });

try {
  if (await app.requestSingleInstanceLock(process.argv)) {
    await start();
  } else {
    console.log('Attempted to open a second instance of the app, exiting.');
    app.exit(1);
  }
} catch (error) {
  await showDialogWithError('Could not initialize the app', error);
  app.exit(1);
}

async function start(): Promise<void> {
  const settings = await getRuntimeSettings({
    platform,
    env: process.env,
    argv: process.argv,
    app: {
      name,
      version,
      isPackaged: false,
      executablePath: process.execPath,
      resourcesPath: resourcesDir,
      userDataDir: app.paths.userData,
      sessionDataDir: app.paths.sessionData,
    },
  });
  const fileStorages = createFileStorages(settings.userDataDir);
  const window = new ShellWindow(app, {
    minSize: { width: 490, height: 300 },
    devTools: settings.debug,
    debuggingPort: settings.debug,
  });
  window.open(getLastLook(fileStorages));
  // The larger part of the program is loaded while the browser starts: each takes about as long as the other.
  const { initializeApp } = await import('./startUp');
  await initializeApp({ window, settings, fileStorages });
}
