import { EventEmitter } from 'node:events';
import type { ShellApp } from './app';
import type { MenuBarEntry, MenuItem } from './menuTemplate';

export interface Size {
  width: number;
  height: number;
}

/** A place on the screen, in its own coordinates. */
export interface Rectangle extends Size {
  x: number;
  y: number;
}

export interface ShellWindowEvents {
  /** The window is gone, whatever the cause; `open` brings up a new one. */
  closed: [];
  focus: [];
  /** The page's process ended; `reload` starts the page afresh. */
  crashed: [];
  /** A right click in the page. */
  'context-menu': [target: { isEditable: boolean; selectionText: string }];
  /** The page asked for a new window, which never opens: the application decides what to do with the link. */
  'new-window-refused': [url: string];
  /** The page tried to leave its own address. */
  'navigation-refused': [url: string];
}

export interface ShellWindowOptions {
  minSize: Size;
  /** Lets people open the developer tools. */
  devTools: boolean;
  /** Opens a debugging port; its number stands in `DevToolsActivePort` in the session data directory. */
  debuggingPort: boolean;
  /** The browser to use in place of the one found on this computer. */
  browserPath?: string;
}

export interface OpenOptions {
  /** The page's address; the window never shows another. */
  url: string;
  defaultSize: Size;
  /** Where the window was last; used only when it still lies wholly on one display. */
  lastBounds?: Rectangle;
  /** What the window shows before the page has drawn, such as "#F1F2F4". */
  backgroundColor: string;
  /** Values that the page finds under these global names before its first script runs. They can be secret. */
  pageGlobals: Record<string, unknown>;
}

export interface MessageBoxOptions {
  type: 'info' | 'warning' | 'error' | 'question';
  message: string;
  detail?: string;
  buttons: string[];
  /** The button that Enter presses; the first one unless given. */
  defaultId?: number;
  /** The answer when the box is dismissed with Escape or the window closes; the last button unless given. */
  cancelId?: number;
}

export interface OpenDialogOptions {
  kind: 'file' | 'directory';
  title?: string;
  defaultPath?: string;
}

export interface SaveDialogOptions {
  title?: string;
  /** A file name, or a whole path. */
  defaultPath?: string;
}

/** The application's window: one page in a browser of its own, which ends with the window. */
export class ShellWindow extends EventEmitter<ShellWindowEvents> {
  constructor(
    readonly app: ShellApp,
    readonly options: ShellWindowOptions,
  ) {
    super();
  }

  /** Opens the window; settles when the page has loaded, and fails with a sentence for the user. */
  async open(_options: OpenOptions): Promise<void> {
    throw new Error('not available');
  }

  async close(): Promise<void> {}

  /** True before `open` and after the window has closed. */
  isDestroyed(): boolean {
    return true;
  }

  isVisible(): boolean {
    return false;
  }

  isMinimized(): boolean {
    return false;
  }

  isFocused(): boolean {
    return false;
  }

  /** Restores the window when it is minimised and brings it to the front. */
  async show(): Promise<void> {}

  async minimize(): Promise<void> {}

  async reload(): Promise<void> {}

  /** Position and size when neither maximised nor minimised; known after the close as well. */
  getNormalBounds(): Rectangle | undefined {
    return undefined;
  }

  /** The path of the `File` that the page keeps under a global name; empty when it has none. */
  async getPathForFile(_globalName: string): Promise<string> {
    return '';
  }

  /** Shows a menu at the pointer; settles when it has closed, after the chosen item's `click`. */
  async popupMenu(_items: MenuItem[]): Promise<void> {}

  /** The menu bar that appears with the Alt key. */
  setApplicationMenu(_entries: MenuBarEntry[]): void {}

  /** Answers the index of the pressed button. */
  async showMessageBox(_options: MessageBoxOptions): Promise<number> {
    return 0;
  }

  /** The chosen path, or nothing when the user cancelled. */
  async showOpenDialog(_options: OpenDialogOptions): Promise<string | undefined> {
    return undefined;
  }

  /** The chosen path, or nothing when the user cancelled; asks before an existing file is chosen. */
  async showSaveDialog(_options: SaveDialogOptions): Promise<string | undefined> {
    return undefined;
  }
}
