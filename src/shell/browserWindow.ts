import { EventEmitter } from 'node:events';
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

export interface BrowserWindowEvents {
  closed: [];
  crashed: [];
  focus: [];
  theme: [isDark: boolean];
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

  static async open(options: BrowserWindowOptions): Promise<BrowserWindow> {
    const { defaultSize, lastBounds } = options;
    const system = { platform: process.platform, env: process.env };
    const executable = findBrowser(system);
    requireDisplay(system);
    const scripts = readPageScripts(options.scriptsDir);
    const started = BrowserProcess.start(
      executable,
      getBrowserArguments({
        ...options,
        bounds: lastBounds ?? defaultSize,
        isRoot: process.getuid?.() === 0,
      }),
    );
    const [{ process: browserProcess, browser }, pageScripts] = await Promise.all([started, scripts]);
    try {
      const target = await browser.waitForTarget((candidate) => candidate.type() === 'page');
      const [browserSession, page] = await Promise.all([
        browser.target().createCDPSession(),
        target.createCDPSession(),
      ]);
      const { targetInfo } = await page.send('Target.getTargetInfo');
      const window = new BrowserWindow(
        options,
        browserProcess,
        browser,
        browserSession,
        page,
        targetInfo.targetId,
      );
      await window.#setUp(pageScripts);
      return window;
    } catch (error) {
      await browserProcess.close(browser);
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
    const call = this.page.send('Runtime.callFunctionOn', {
      functionDeclaration: `function (...args) { return shellLayer.${name}(...args); }`,
      executionContextId: this.#layerContext,
      arguments: args.map((value) => ({ value })),
      awaitPromise: true,
      returnByValue: true,
    });
    const answer = await call.catch(() => undefined);
    if (answer?.exceptionDetails) throw new Error(answer.exceptionDetails.exception?.description);
    return answer?.result.value;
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

  async #setUp({ layer, pageGuard }: PageScripts): Promise<void> {
    const { page, browserSession, options } = this;
    const { url, pageGlobals, backgroundColor, theme, defaultSize, lastBounds } = options;
    const { origin } = new URL(url);

    page.on('Runtime.bindingCalled', (call) => this.#receive(call));
    page.on('Fetch.requestPaused', (request) => void this.#judgeNavigation(request).catch(ignoreClosed));
    // The start page must not be one step back.
    page.once('Page.domContentEventFired', () => {
      void page.send('Page.resetNavigationHistory').catch(ignoreClosed);
    });
    page.on('Inspector.targetCrashed', () => this.emit('crashed'));
    // Without its window the browser is of no use, and not on every system does it end by itself.
    browserSession.on('Target.targetDestroyed', ({ targetId }) => {
      if (targetId === this.pageId) void this.close();
    });
    browserSession.on('Target.targetCreated', ({ targetInfo }) => {
      void this.#refuseTarget(targetInfo).catch(ignoreClosed);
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
      this.emit('page', JSON.parse(payload) as PageEvent);
      return;
    }
    const event = JSON.parse(payload) as LayerEvent;
    switch (event.type) {
      case 'ready':
        this.#layerContext = executionContextId;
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
        void this.#followBounds().catch(ignoreClosed);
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

interface PageScripts {
  layer: string;
  pageGuard: string;
}

async function readPageScripts(scriptsDir: string): Promise<PageScripts> {
  const [layer, pageGuard] = await Promise.all(
    ['layer.js', 'pageGuard.js'].map((name) => readFile(path.join(scriptsDir, name), 'utf8')),
  );
  return { layer: layer ?? '', pageGuard: pageGuard ?? '' };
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

/** The window may close while the shell still speaks to it. */
function ignoreClosed(error: unknown): void {
  if (error instanceof Error && error.message.includes('closed')) return;
  throw error;
}
