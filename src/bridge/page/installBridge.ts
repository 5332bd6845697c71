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
export function installBridge(): void {
  const { loggerService, globals } = createPageBridge(new WebSocket(`ws://${location.host}/`, takeSecret()));
  globalThis.loggerService = loggerService;
  Logger.init(loggerService);
  globalThis.bridgeGlobals = globals;
}

/** Takes the secret out of the reach of scripts that run later. */
function takeSecret(): string {
  const secret = Reflect.get(globalThis, PAGE_SECRET_NAME);
  Reflect.deleteProperty(globalThis, PAGE_SECRET_NAME);
  return String(secret);
}
