import { Backend, enableCredssp, init } from '@devolutions/iron-remote-desktop-rdp';
import { base64ToArrayBuffer } from '../../../base64';

// The library makes whole sessions: it opens a socket and draws on a canvas by itself. In the decoder's worker it finds
// the objects below in place of the browser's own.

let loading: Promise<void> | undefined;

/** Loads the library once, and takes the browser's own objects away from everybody in this worker. */
export function loadLibrary(): Promise<void> {
  loading ??= load();
  return loading;
}

async function load(): Promise<void> {
  Object.assign(globalThis, {
    fetch: readDataUrl,
    Blob: SentMessage,
    WebSocket: takeSocket,
    CanvasRenderingContext2D: LibraryCanvas,
  });
  await init('OFF');
  // The library logs nothing but the reason of its own breakdown.
  console.error = (reason) => reportBreakdown(reason);
}

let reportBreakdown: (reason: unknown) => void;
const brokenDown = new Promise<never>((_, reject) => {
  reportBreakdown = reject;
});

/** The library carries its program as a data URL, which the page's rules forbid to fetch. */
async function readDataUrl(url: string): Promise<Response> {
  const program = base64ToArrayBuffer(url.slice(url.indexOf(',') + 1));
  return new Response(program, { headers: { 'Content-Type': 'application/wasm' } });
}

/** A real blob would tell its content only later. */
class SentMessage {
  constructor(readonly parts: readonly Uint8Array[]) {}
}

/** The sockets that wait for the library to open them, by address. */
const waitingSockets = new Map<string, LibrarySocket>();
let lastSocket = 0;

function takeSocket(address: string): LibrarySocket | undefined {
  const socket = waitingSockets.get(address);
  waitingSockets.delete(address);
  // The library adds its listeners first.
  queueMicrotask(() => socket?.open());
  return socket;
}

/** A socket whose other end is in this worker. */
export class LibrarySocket extends EventTarget {
  readonly address = `ws://desktop-${++lastSocket}/`;
  readyState: number = SocketState.Connecting;

  constructor(private readonly receive: (message: Uint8Array) => void) {
    super();
    waitingSockets.set(this.address, this);
  }

  /** Hands the library a message. It has done its work with it when the worker's next task begins. */
  deliver(message: Uint8Array<ArrayBuffer>): void {
    this.dispatchEvent(new MessageEvent('message', { data: message.buffer }));
  }

  open(): void {
    this.readyState = SocketState.Open;
    this.dispatchEvent(new Event('open'));
  }

  send({ parts }: SentMessage): void {
    for (const part of parts) this.receive(part);
  }

  close(): void {
    if (this.readyState === SocketState.Closed) return;
    this.readyState = SocketState.Closed;
    this.dispatchEvent(new CloseEvent('close', { code: 1000, wasClean: true }));
  }
}

enum SocketState {
  Connecting = 0,
  Open = 1,
  Closed = 3,
}

/** Takes a picture and its place. The picture lies in the library's memory, where the next one overwrites it. */
type Draw = (picture: ImageData, left: number, top: number) => void;

type Session = Awaited<ReturnType<InstanceType<typeof Backend.SessionBuilder>['connect']>>;

/** What the library asks of a canvas. Its own declaration wants a real one. */
type DrawsOn = {
  renderCanvas(canvas: {
    width: number;
    height: number;
    getContext(kind: string): unknown;
  }): InstanceType<typeof Backend.SessionBuilder>;
};

/** The library draws on nothing but what bears this name. */
class LibraryCanvas {
  constructor(readonly putImageData: Draw) {}
}

/** One desktop in the library. */
export class LibrarySession {
  private constructor(private readonly session: Session) {}

  /** Settles when the library takes pictures. */
  static async connect(
    socket: LibrarySocket,
    draw: Draw,
    size: { width: number; height: number },
  ): Promise<LibrarySession> {
    await loadLibrary();
    const builder: DrawsOn = new Backend.SessionBuilder();
    const connected = builder
      .renderCanvas({ ...size, getContext: () => new LibraryCanvas(draw) })
      .proxyAddress(socket.address)
      .desktopSize(new Backend.DesktopSize(size.width, size.height))
      .extension(enableCredssp(false))
      .setCursorStyleCallback(() => {})
      .setCursorStyleCallbackContext({})
      // The library insists on these, and tells them to nobody but our socket.
      .destination('desktop')
      .serverDomain('')
      .username('user')
      .password('')
      .authToken('none')
      .connect();
    return new LibrarySession(await connected.catch(failReadably));
  }

  /** Fails when the library gives up. */
  async run(): Promise<void> {
    await Promise.race([this.session.run(), brokenDown]).catch(failReadably);
  }

  free(): void {
    this.session.free();
  }
}

function failReadably(error: unknown): never {
  const cause = isLibraryError(error) ? error.backtrace() : error;
  throw new Error('The desktop sent a picture that cannot be decoded.', { cause });
}

/** Such an error lies in the library's memory, and this alone brings its text out. */
function isLibraryError(error: unknown): error is { backtrace(): string } {
  return error instanceof Object && 'backtrace' in error;
}
