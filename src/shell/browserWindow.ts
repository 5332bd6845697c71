import { EventEmitter, once } from 'node:events';
import { readFile } from 'node:fs/promises';
import path from 'node:path';
import type { Browser, CDPSession, Protocol } from 'puppeteer-core';
import { findBrowser, getBrowserArguments, requireDisplay } from './browser';
import { BrowserProcess } from './browserProcess';
import { chooseBounds, type Rectangle, type Size } from './geometry';
import {
  type Layer,
  type LayerEvent,
  layerBinding,
  layerWorld,
  type PageEvent,
  pageBinding,
} from './layer/protocol';
import type { ThemeSource } from './nativeTheme';
import { readPageEvent } from './pageEvents';

export interface BrowserWindowEvents {
  closed: [];
  crashed: [];
  focus: [];
  theme: [isDark: boolean];
  /** The layer above the page is there. */
  layer: [];
  page: [event: PageEvent];
  'navigation-refused': [url: string];
}

export interface BrowserWindowOptions {
  appName: string;
  profileDir: string;
  /** The directory of the shell's own page scripts, as built. */
  scriptsDir: string;
  url: string;
  pageGlobals: Record<string, unknown>;
  backgroundColor: string;
  theme: ThemeSource;
  defaultSize: Size;
  lastBounds?: Rectangle;
  minSize: Size;
  devTools: boolean;
  debuggingPort: boolean;
}

/** A command of the editor that the browser runs on what has the focus. */
export type EditCommand = 'Undo' | 'Redo' | 'Cut' | 'Copy' | 'Paste' | 'SelectAll';

/** A shortcut that only the browser itself can carry out. */
export interface BrowserKey {
  key: string;
  code: string;
  keyCode: number;
  modifiers: ('ctrl' | 'shift')[];
}

/** How long after the first failed message a closing browser may need to end. */
const closingMs = 1000;
const modifierBits = { ctrl: 2, shift: 8 };

/** One run of the browser, from its start to its end: the process, its only window and the only page in it. */
export class BrowserWindow extends EventEmitter<BrowserWindowEvents> {
  hasFocus = false;
  normalBounds: Rectangle | undefined;
  #isNormal = true;
  #layerContext: Protocol.Runtime.ExecutionContextId | undefined;

  private constructor(
    private readonly options: BrowserWindowOptions,
    private readonly process: BrowserProcess,
    private readonly browser: Browser,
    private readonly browserSession: CDPSession,
    private readonly page: CDPSession,
    private readonly pageId: Protocol.Target.TargetID,
  ) {
    super();
    process.ended.then(() => this.emit('closed'));
  }

  /** Starts the browser; its window is empty until `load`. */
  static async start(options: BrowserWindowOptions): Promise<BrowserWindow> {
    const system = { platform: process.platform, env: process.env };
    const executable = findBrowser(system);
    requireDisplay(system);
    const bounds = options.lastBounds ?? options.defaultSize;
    const isRoot = process.getuid?.() === 0;
    const browserProcess = BrowserProcess.start(
      executable,
      getBrowserArguments({ ...options, bounds, isRoot }),
    );
    const browser = await browserProcess.connect();
    try {
      const target = await browser.waitForTarget((candidate) => candidate.type() === 'page');
      const [browserSession, page] = await Promise.all([
        browser.target().createCDPSession(),
        target.createCDPSession(),
      ]);
      const { targetInfo } = await page.send('Target.getTargetInfo');
      return new BrowserWindow(options, browserProcess, browser, browserSession, page, targetInfo.targetId);
    } catch (error) {
      await browserProcess.close(browser);
      throw browserProcess.getFailure() ?? error;
    }
  }

  /** Loads the page; when the window is closed meanwhile, that is no failure. */
  async load(): Promise<void> {
    try {
      await this.#setUp();
    } catch (error) {
      const isClosing = await this.process.endsWithin(closingMs);
      const failure = isClosing ? this.process.getFailure() : error;
      if (!isClosing) await this.close();
      if (failure) throw failure;
    }
  }

  /** Waits for something that only matters while the window is open: its failure by the close is none. */
  async whileOpen<Result>(action: Promise<Result>): Promise<Result | undefined> {
    try {
      return await action;
    } catch (error) {
      if (await this.process.endsWithin(closingMs)) return undefined;
      throw error;
    }
  }

  async close(): Promise<void> {
    await this.process.close(this.browser);
  }

  async reload(): Promise<void> {
    await this.page.send('Page.reload');
  }

  async setTheme(theme: ThemeSource): Promise<void> {
    const value = theme === 'system' ? '' : theme;
    await this.page.send('Emulation.setEmulatedMedia', {
      features: [{ name: 'prefers-color-scheme', value }],
    });
  }

  async bringToFront(): Promise<void> {
    const { windowState } = await this.#getWindowBounds();
    if (windowState === 'minimized') await this.#setWindowBounds({ windowState: 'normal' });
    await this.page.send('Page.bringToFront');
  }

  async minimize(): Promise<void> {
    await this.#setWindowBounds({ windowState: 'minimized' });
  }

  async toggleFullScreen(): Promise<void> {
    const { windowState } = await this.#getWindowBounds();
    await this.#setWindowBounds({ windowState: windowState === 'fullscreen' ? 'normal' : 'fullscreen' });
  }

  /** Runs an editing command on what has the focus in the page, as the browser's own menus would. */
  async edit(command: EditCommand): Promise<void> {
    await this.#pressUnseen({ type: 'rawKeyDown', commands: [command] });
  }

  /** Presses a shortcut of the browser, which the page doesn't see. */
  async pressBrowserKey({ key, code, keyCode, modifiers }: BrowserKey): Promise<void> {
    await this.#pressUnseen({
      type: 'rawKeyDown',
      key,
      code,
      windowsVirtualKeyCode: keyCode,
      nativeVirtualKeyCode: keyCode,
      modifiers: modifiers.reduce((bits, modifier) => bits | modifierBits[modifier], 0),
    });
  }

  /** Asks the layer above the page; nothing comes back when the page went away meanwhile. */
  async callLayer<Name extends keyof Layer>(
    name: Name,
    ...args: Parameters<Layer[Name]>
  ): Promise<Awaited<ReturnType<Layer[Name]>> | undefined> {
    if (this.#layerContext === undefined) await Promise.race([this.process.ended, once(this, 'layer')]);
    const context = this.#layerContext;
    const call = this.page.send('Runtime.callFunctionOn', {
      functionDeclaration: `function (...args) { return shellLayer.${name}(...args); }`,
      executionContextId: context,
      arguments: args.map((value) => ({ value })),
      awaitPromise: true,
      returnByValue: true,
    });
    const answer = await call.catch(() => undefined);
    if (!answer) {
      // The page went away, and the next one tells when its layer is there.
      if (this.#layerContext === context) this.#layerContext = undefined;
      return undefined;
    }
    if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.exception?.description);
    return answer.result.value;
  }

  /** Asks the user, and again when the page was loaded anew; nothing comes back when the window has closed. */
  async ask<Name extends 'showMessageBox' | 'showFilePicker'>(
    name: Name,
    ...args: Parameters<Layer[Name]>
  ): Promise<Awaited<ReturnType<Layer[Name]>> | undefined> {
    let answer = await this.callLayer(name, ...args);
    while (answer === undefined && !(await this.process.endsWithin(0))) {
      answer = await this.callLayer(name, ...args);
    }
    return answer;
  }

  /** The path of the `File` that the page keeps under a global name; empty when the file has none. */
  async getPathForFile(globalName: string): Promise<string> {
    const { result } = await this.page.send('Runtime.evaluate', {
      expression: `globalThis[${JSON.stringify(globalName)}]`,
    });
    if (!result.objectId) return '';
    await this.page.send('DOM.enable');
    try {
      return (await this.page.send('DOM.getFileInfo', { objectId: result.objectId })).path;
    } finally {
      await this.page.send('DOM.disable');
      await this.page.send('Runtime.releaseObject', { objectId: result.objectId });
    }
  }

  async #setUp(): Promise<void> {
    const { page, browserSession, options } = this;
    const { url, pageGlobals, backgroundColor, theme, defaultSize, lastBounds } = options;
    const readScript = (name: string) => readFile(path.join(options.scriptsDir, name), 'utf8');
    const [layer, pageGuard] = await Promise.all([readScript('layer.js'), readScript('pageGuard.js')]);
    const { origin } = new URL(url);

    page.on('Runtime.bindingCalled', (call) => this.#receive(call));
    page.on('Runtime.executionContextsCleared', () => {
      this.#layerContext = undefined;
    });
    page.on('Fetch.requestPaused', (request) => void this.whileOpen(this.#judgeNavigation(request)));
    // The start page must not be one step back.
    page.once('Page.domContentEventFired', () => {
      void this.whileOpen(page.send('Page.resetNavigationHistory'));
    });
    page.on('Inspector.targetCrashed', () => this.emit('crashed'));
    // Without its window the browser is of no use, and not on every system does it end by itself.
    browserSession.on('Target.targetDestroyed', ({ targetId }) => {
      if (targetId === this.pageId) void this.close();
    });
    browserSession.on('Target.targetCreated', ({ targetInfo }) => {
      void this.whileOpen(this.#refuseTarget(targetInfo));
    });

    const { screenInfos } = await page.send('Emulation.getScreenInfos');
    const displays = screenInfos.map(({ left, top, width, height }) => ({ x: left, y: top, width, height }));
    const bounds = chooseBounds(displays, defaultSize, lastBounds);
    if (bounds && bounds !== lastBounds) await this.#setWindowBounds(toWindowBounds(bounds));
    this.normalBounds = bounds;

    const inOwnPage = (script: string) =>
      `if (self === top && origin === ${JSON.stringify(origin)}) {\n${script}\n}`;
    const globals = `Object.assign(globalThis, ${JSON.stringify(pageGlobals)});`;
    await Promise.all([
      browserSession.send('Target.setDiscoverTargets', { discover: true }),
      browserSession.send('Browser.setDownloadBehavior', { behavior: 'deny' }),
      browserSession.send('Browser.grantPermissions', {
        origin,
        permissions: ['clipboardReadWrite', 'clipboardSanitizedWrite'],
      }),
      page.send('Page.enable'),
      page.send('Inspector.enable'),
      page.send('Runtime.enable'),
      page.send('Runtime.addBinding', { name: layerBinding, executionContextName: layerWorld }),
      page.send('Runtime.addBinding', { name: pageBinding }),
      page.send('Page.addScriptToEvaluateOnNewDocument', { source: inOwnPage(layer), worldName: layerWorld }),
      page.send('Page.addScriptToEvaluateOnNewDocument', { source: inOwnPage(pageGuard + globals) }),
      page.send('Fetch.enable', { patterns: [{ resourceType: 'Document' }] }),
      page.send('Emulation.setDefaultBackgroundColorOverride', { color: parseColor(backgroundColor) }),
      this.setTheme(theme),
    ]);
    const { errorText } = await page.send('Page.navigate', { url });
    if (errorText) throw new Error(`The window could not load its page: ${errorText}`);
  }

  #receive({ name, payload, executionContextId }: Protocol.Runtime.BindingCalledEvent): void {
    if (name === pageBinding) {
      const event = readPageEvent(payload);
      if (event) this.emit('page', event);
      return;
    }
    const event = JSON.parse(payload) as LayerEvent;
    switch (event.type) {
      case 'ready':
        this.#layerContext = executionContextId;
        this.emit('layer');
        this.#setFocus(event.hasFocus);
        this.emit('theme', event.isDark);
        break;
      case 'focus':
        this.#setFocus(event.hasFocus);
        break;
      case 'theme':
        this.emit('theme', event.isDark);
        break;
      case 'resized':
        void this.whileOpen(this.#followBounds());
        break;
      case 'leaving':
        if (this.#isNormal) this.normalBounds = event.bounds;
        break;
    }
  }

  #setFocus(hasFocus: boolean): void {
    if (hasFocus && !this.hasFocus) this.emit('focus');
    this.hasFocus = hasFocus;
  }

  /** The browser itself enforces no least size, so a window that became too small grows back. */
  async #followBounds(): Promise<void> {
    const { minSize } = this.options;
    const {
      windowState = 'normal',
      left = 0,
      top = 0,
      width = 0,
      height = 0,
    } = await this.#getWindowBounds();
    this.#isNormal = windowState === 'normal';
    if (!this.#isNormal) return;

    const size = { width: Math.max(width, minSize.width), height: Math.max(height, minSize.height) };
    this.normalBounds = { x: left, y: top, ...size };
    if (size.width !== width || size.height !== height) await this.#setWindowBounds(size);
  }

  async #getWindowBounds(): Promise<Protocol.Browser.Bounds> {
    return (await this.browserSession.send('Browser.getWindowForTarget', { targetId: this.pageId })).bounds;
  }

  async #setWindowBounds(bounds: Protocol.Browser.Bounds): Promise<void> {
    const { windowId } = await this.browserSession.send('Browser.getWindowForTarget', {
      targetId: this.pageId,
    });
    await this.browserSession.send('Browser.setWindowBounds', { windowId, bounds });
  }

  /** Lets the window load its own page alone: not another address, and nothing into a frame. */
  async #judgeNavigation({ requestId, request, frameId }: Protocol.Fetch.RequestPausedEvent): Promise<void> {
    // The id of a page's main frame is that of its target.
    if (frameId === this.pageId && isSamePage(request.url, this.options.url)) {
      await this.page.send('Fetch.continueRequest', { requestId });
      return;
    }
    await this.page.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    this.emit('navigation-refused', request.url);
  }

  /** The guard in the page turns away links to new windows before they open; what gets past it is closed here. */
  async #refuseTarget({ type, targetId, url }: Protocol.Target.TargetInfo): Promise<void> {
    if (type !== 'page' || targetId === this.pageId) return;
    if (this.options.devTools && url.startsWith('devtools:')) return;
    await this.browserSession.send('Target.closeTarget', { targetId });
    if (/^https?:/.test(url)) this.emit('page', { type: 'new-window', url });
  }

  async #pressUnseen(event: Protocol.Input.DispatchKeyEventRequest): Promise<void> {
    await this.callLayer('hideNextKeyFromPage');
    await this.page.send('Input.dispatchKeyEvent', event);
  }
}

function toWindowBounds({ x, y, width, height }: Rectangle): Protocol.Browser.Bounds {
  return { left: x, top: y, width, height };
}

function isSamePage(address: string, own: string): boolean {
  const [a, b] = [new URL(address), new URL(own)];
  return a.origin === b.origin && a.pathname === b.pathname;
}

/** Reads a colour such as "#F1F2F4". */
function parseColor(color: string): Protocol.DOM.RGBA {
  const value = Number.parseInt(color.slice(1), 16);
  return { r: value >> 16, g: (value >> 8) & 255, b: value & 255 };
}
