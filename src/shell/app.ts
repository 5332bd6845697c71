import { EventEmitter } from 'node:events';
import type { AppPaths } from './appPaths';
import { NativeTheme } from './nativeTheme';

export interface ShellAppEvents {
  /** Somebody started the application again; its command line came along. */
  'second-instance': [argv: string[]];
  /** The system brings the application forward (the dock icon of macOS). */
  activate: [];
  /** The system hands over a link of a registered scheme (macOS). */
  'open-url': [url: string];
  /** The application is about to quit; its windows close next. */
  'before-quit': [];
  /** All windows are closed. `preventDefault` holds the exit back until the application calls `exit`. */
  'will-quit': [event: { preventDefault(): void }];
}

export interface ShellAppOptions {
  name: string;
  version: string;
  paths: AppPaths;
}

/** The application as the desktop sees it: one instance, its lifecycle and its places on the disk. */
export class ShellApp extends EventEmitter<ShellAppEvents> {
  readonly name: string;
  readonly version: string;
  readonly paths: AppPaths;
  readonly nativeTheme = new NativeTheme();

  constructor({ name, version, paths }: ShellAppOptions) {
    super();
    this.name = name;
    this.version = version;
    this.paths = paths;
  }

  /** False when the application runs already; it has then received these arguments. */
  async requestSingleInstanceLock(_argv: string[]): Promise<boolean> {
    throw new Error('not available');
  }

  /** Quits in the ordinary way: "before-quit", the windows close, "will-quit", exit with code 0. */
  quit(): void {
    throw new Error('not available');
  }

  /** Closes what is still open and ends the process, without any further event. */
  exit(_code: number): void {
    throw new Error('not available');
  }

  /** Makes the application the desktop's handler of a URI scheme; fails with a sentence where that is impossible. */
  async registerAsSchemeHandler(_scheme: string, _command: string[]): Promise<void> {
    throw new Error('not available');
  }
}
