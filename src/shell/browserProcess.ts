import { type ChildProcess, spawn } from 'node:child_process';
import type { Duplex } from 'node:stream';
import { setTimeout as delay } from 'node:timers/promises';
import type { Browser, ConnectionTransport } from 'puppeteer-core';

const closeTimeoutMs = 3000;
const keptOutput = 2000;

/** A running browser, steered over a pipe that only this process holds. */
export class BrowserProcess {
  /** Settles when the process has ended, whatever the cause. */
  readonly ended: Promise<void>;
  #lastOutput = '';

  private constructor(
    private readonly child: ChildProcess,
    readonly executable: string,
  ) {
    const kill = () => this.#kill();
    process.once('exit', kill);
    this.ended = new Promise((resolve) => {
      const end = () => {
        process.off('exit', kill);
        // A killed browser leaves helpers behind.
        this.#kill();
        resolve();
      };
      child.once('exit', end);
      child.once('error', (error) => {
        this.#lastOutput += error.message;
        end();
      });
    });
    child.stderr?.setEncoding('utf8').on('data', (text: string) => {
      this.#lastOutput = (this.#lastOutput + text).slice(-keptOutput);
    });
  }

  /** Starts a browser and waits until it can be steered. */
  static async start(
    executable: string,
    args: string[],
  ): Promise<{ process: BrowserProcess; browser: Browser }> {
    const child = spawn(executable, args, {
      stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
      // In a group of its own, Ctrl+C in the terminal ends the application first and the browser through it.
      detached: process.platform !== 'win32',
    });
    const browserProcess = new BrowserProcess(child, executable);
    // Loaded here, the library costs no time: the browser needs longer to start.
    const { default: puppeteer } = await import('puppeteer-core');
    const connecting = puppeteer.connect({
      transport: new PipeTransport(child.stdio[3] as Duplex, child.stdio[4] as Duplex),
      defaultViewport: null,
      // A dialog may stay open for as long as the user likes.
      protocolTimeout: 0,
    });
    connecting.catch(() => {});
    const browser = await Promise.race([connecting, browserProcess.ended.then(() => undefined)]);
    if (browser) return { process: browserProcess, browser };
    throw new Error(
      `The browser ${executable} ended at once. Its last words: ${browserProcess.#lastOutput.trim()}`,
    );
  }

  /** Asks the browser to end, and kills it when it doesn't. */
  async close(browser: Browser): Promise<void> {
    browser.close().catch(() => {});
    const patience = new AbortController();
    const timeout = delay(closeTimeoutMs, true, { signal: patience.signal }).catch(() => false);
    if (await Promise.race([timeout, this.ended])) this.#kill();
    patience.abort();
    await this.ended;
  }

  #kill(): void {
    const { pid } = this.child;
    if (pid === undefined) return;
    try {
      if (process.platform === 'win32') this.child.kill();
      else process.kill(-pid, 'SIGKILL');
    } catch (error) {
      // Nothing of the group is left.
      if (!(error instanceof Error && 'code' in error && error.code === 'ESRCH')) throw error;
    }
  }
}

/** The messages of the debugging protocol, each ended by a zero byte. */
class PipeTransport implements ConnectionTransport {
  onmessage?: (message: string) => void;
  onclose?: () => void;
  #pending: string[] = [];

  constructor(
    private readonly output: Duplex,
    input: Duplex,
  ) {
    input.setEncoding('utf8').on('data', (text: string) => this.#receive(text));
    input.on('close', () => this.onclose?.());
    // What a dying browser leaves unread is no failure of its own: the end of the process is told anyway.
    for (const stream of [output, input]) stream.on('error', () => {});
  }

  send(message: string): void {
    this.output.write(`${message}\0`);
  }

  close(): void {
    this.output.end();
  }

  #receive(text: string): void {
    const [rest = '', ...more] = text.split('\0');
    this.#pending.push(rest);
    for (const start of more) {
      this.onmessage?.(this.#pending.join(''));
      this.#pending = [start];
    }
  }
}
