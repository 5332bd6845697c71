import type { ConnectionActivation } from '../rimob/decodedMessage';
import type { DecoderReply, DecoderRequest, DesktopReply } from './decoderMessages';

/** Hears of one desktop in the decoder. */
export type DecoderListener = {
  receive(reply: DesktopReply): void;
  /** The decoder broke down. */
  fail(error: unknown): void;
};

/** The page's half of the decoder, which decodes every desktop in a worker, where none of them holds up typing. */
export class DecoderLink {
  /** Settles when the decoder takes desktops. */
  readonly ready: Promise<void>;
  state: 'starting' | 'running' | 'unavailable' | 'broken' = 'starting';
  private readonly worker = new Worker(new URL('./decoderWorker.ts', import.meta.url), { type: 'module' });
  private readonly listeners = new Map<number, DecoderListener>();
  private lastId = 0;

  constructor() {
    this.ready = new Promise((resolve, reject) => {
      this.worker.addEventListener('message', ({ data }: MessageEvent<DecoderReply>) => {
        switch (data.kind) {
          case 'ready':
            this.state = 'running';
            return resolve();
          case 'broken':
            reject(data.error);
            return this.breakDown(data.error);
          default:
            return this.listeners.get(data.id)?.receive(data);
        }
      });
      this.worker.addEventListener('error', ({ message }) => {
        const error = new Error(`The decoder of remote desktops broke down: ${message}`);
        reject(error);
        this.breakDown(error);
      });
    });
  }

  /** Takes a new desktop, and gives it an id. */
  activate(activation: ConnectionActivation, listener: DecoderListener): number {
    const id = ++this.lastId;
    this.listeners.set(id, listener);
    this.post({ kind: 'activate', id, activation });
    return id;
  }

  process(id: number, pdu: Uint8Array): void {
    // Only a copy can be handed over: the PDU is a part of a larger message.
    const copy = pdu.slice();
    this.post({ kind: 'process', id, pdu: copy }, [copy.buffer]);
  }

  close(id: number): void {
    this.listeners.delete(id);
    this.post({ kind: 'close', id });
  }

  private breakDown(error: unknown): void {
    this.state = this.state === 'running' ? 'broken' : 'unavailable';
    this.worker.terminate();
    for (const listener of this.listeners.values()) listener.fail(error);
    this.listeners.clear();
  }

  private post(request: DecoderRequest, transfer: Transferable[] = []): void {
    this.worker.postMessage(request, transfer);
  }
}
