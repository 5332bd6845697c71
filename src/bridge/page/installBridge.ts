import { Logger, type LoggerService } from '#common/logger';
import { PAGE_SECRET_NAME } from '../link/pageSecret';
import type { BridgeGlobals } from './bridgeGlobals';
import { createPageBridge } from './pageBridge';

declare global {
  /** The interface takes both once, when it boots. */
  var loggerService: LoggerService;
  var bridgeGlobals: Promise<BridgeGlobals>;
}

/** Connects the page before the interface's own script runs, or is even loaded: the session starts meanwhile. */
export async function installBridge(): Promise<void> {
  const { loggerService, globals } = createPageBridge(
    new WebSocket(`ws://${location.host}/`, await takeSecret()),
  );
  globalThis.loggerService = loggerService;
  Logger.init(loggerService);
  globalThis.bridgeGlobals = globals;
}

/**
 * Takes the secret out of the reach of scripts that run later. The first page of a run is there before the shell can give
 * it the secret, which comes behind the shell's own scripts: nothing else of the interface runs ahead of those.
 */
async function takeSecret(): Promise<string> {
  const secret =
    Reflect.get(globalThis, PAGE_SECRET_NAME) ??
    (await new Promise((resolve) => {
      Object.defineProperty(globalThis, PAGE_SECRET_NAME, { configurable: true, set: resolve });
    }));
  Reflect.deleteProperty(globalThis, PAGE_SECRET_NAME);
  return String(secret);
}
