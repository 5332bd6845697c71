import { assertUnreachable, ensureError, isAbortError } from '#common/error';
import type { LogSink } from '#common/logger';
import { EventSource } from '../eventSource';
import type { BitmapFrame, PointerChange } from '../fastPath/fastPathCallbacks';
import { FastPathProcessor, initWasm } from '../fastPath/fastPathProcessor';
import { RimoCodec } from '../rimo/rimoCodec';
import type {
  ClipboardText,
  ConnectionActivation,
  DecodedMessage,
  LatencyStats,
  MfaChallenge,
  PngFrame,
  ScreenSpec,
  ServerHello,
  SharedDirectoryAcknowledge,
} from '../rimob/decodedMessage';
import type { DesktopCodec, Frame, MfaAnswer, SyncKeys } from '../rimob/desktopCodec';
import { type ButtonState, type ScrollAxis, Severity, SharedDirectoryErrCode } from '../rimob/protocolValues';
import { RimobCodec } from '../rimob/rimobCodec';
import { answerDirectoryRequest } from './answerDirectoryRequest';
import type { RimoTransport } from './rimoTransport';
import {
  type SelectSharedDirectory,
  type SharedDirectory,
  SharedDirectoryManager,
} from './sharedDirectoryManager';

export const maxSharedDirectories = 10;

type ConnectPolicy = {
  /** What a connection speaks at first. */
  mode: 'rimo' | 'rimob';
};

type RimoClientOptions = {
  /** Opens the stream to the desktop. */
  getTransport(signal: AbortSignal): Promise<RimoTransport>;
  selectSharedDirectory: SelectSharedDirectory;
  logger: LogSink;
  policy?: ConnectPolicy;
};

export type ConnectOptions = { screenSpec?: ScreenSpec; keyboardLayout?: number };

export type ServerCapabilities = {
  directoryRemoval: boolean;
  multidirectorySharing: boolean;
  /** By name. */
  availableSessions: string[];
};

/** What belongs to one connection alone, so that a late answer never reaches the next one. */
type Connection = {
  codec: DesktopCodec;
  readonly options: ConnectOptions;
  readonly abortController: AbortController;
  transport?: RimoTransport;
  fastPathProcessor?: FastPathProcessor;
};

/** The desktop service has ended the session, and says why. */
export class RimoError extends Error {
  override readonly name = 'RimoError';
}

/**
 * Speaks with one desktop: turns what arrives into events, and what the user does into messages. It can connect again
 * after a connection has ended.
 */
export class RimoClient {
  /** Whether the desktop takes a scale other than 100 percent. */
  hidpiSupported = false;

  private readonly events = {
    transportOpen: new EventSource(),
    transportClose: new EventSource<[error?: Error]>(),
    error: new EventSource<[Error]>(),
    serverCapabilities: new EventSource<[ServerCapabilities]>(),
    screenSpec: new EventSource<[ScreenSpec]>(),
    bmpFrame: new EventSource<[BitmapFrame]>(),
    pngFrame: new EventSource<[PngFrame]>(),
    pointer: new EventSource<[PointerChange]>(),
    clipboardData: new EventSource<[ClipboardText]>(),
    latencyStats: new EventSource<[LatencyStats]>(),
    warning: new EventSource<[string]>(),
    clientWarning: new EventSource<[string]>(),
    info: new EventSource<[string]>(),
  };

  readonly onTransportOpen = this.events.transportOpen.subscribe;
  /** The connection has ended, with an error unless the end was wanted. */
  readonly onTransportClose = this.events.transportClose.subscribe;
  /** There was no connection, or what arrived has ended it. */
  readonly onError = this.events.error.subscribe;
  readonly onServerCapabilities = this.events.serverCapabilities.subscribe;
  readonly onScreenSpec = this.events.screenSpec.subscribe;
  readonly onBmpFrame = this.events.bmpFrame.subscribe;
  readonly onPngFrame = this.events.pngFrame.subscribe;
  readonly onPointer = this.events.pointer.subscribe;
  readonly onClipboardData = this.events.clipboardData.subscribe;
  readonly onLatencyStats = this.events.latencyStats.subscribe;
  readonly onWarning = this.events.warning.subscribe;
  /** Something on this computer didn't do what the desktop wanted. */
  readonly onClientWarning = this.events.clientWarning.subscribe;
  readonly onInfo = this.events.info.subscribe;

  private readonly getTransport: RimoClientOptions['getTransport'];
  private readonly logger: LogSink;
  private readonly policy: ConnectPolicy;
  private readonly directoryManager: SharedDirectoryManager;
  private connection: Connection | undefined;

  constructor({ getTransport, selectSharedDirectory, logger, policy = { mode: 'rimo' } }: RimoClientOptions) {
    this.getTransport = getTransport;
    this.logger = logger;
    this.policy = policy;
    this.directoryManager = new SharedDirectoryManager(selectSharedDirectory, logger, maxSharedDirectories);
  }

  /** Settles when the connection is over. It fails only if this computer can't show a desktop at all. */
  async connect(options: ConnectOptions = {}): Promise<void> {
    this.shutdown();
    const connection: Connection = {
      codec: createCodec(this.policy.mode),
      options,
      abortController: new AbortController(),
    };
    this.connection = connection;
    const isReplaced = () => this.connection !== connection;

    await initWasm();
    if (isReplaced()) return;
    this.directoryManager.reset();
    let transport: RimoTransport;
    try {
      transport = await this.getTransport(connection.abortController.signal);
    } catch (error) {
      if (!isReplaced()) this.events.error.emit(ensureError(error));
      return;
    }
    if (isReplaced()) return;

    connection.transport = transport;
    const { screenSpec, keyboardLayout } = options;
    for (const frame of connection.codec.encodeInitialMessages(screenSpec, keyboardLayout)) {
      transport.send(frame);
    }
    this.events.transportOpen.emit();
    const reportEnd = await this.processMessages(connection, transport);
    connection.transport = undefined;
    connection.fastPathProcessor?.close();
    this.logger.info('Transport is closed');
    if (!isReplaced()) reportEnd();
  }

  /** Ends the connection, if there is one. */
  shutdown(): void {
    this.connection?.abortController.abort();
  }

  readonly resize = (screenSpec: ScreenSpec): void => this.sendClientScreenSpec(screenSpec);

  sendClientScreenSpec(screenSpec: ScreenSpec): void {
    this.logger.info(`requesting screen spec from client ${screenSpec.width} x ${screenSpec.height}`);
    this.send((codec) => codec.encodeClientScreenSpec(screenSpec));
  }

  sendMouseMove(x: number, y: number): void {
    this.send((codec) => codec.encodeMouseMove(x, y));
  }

  sendMouseButton(button: number, state: ButtonState): void {
    this.send((codec) => codec.encodeMouseButton(button, state));
  }

  sendMouseWheelScroll(axis: ScrollAxis, delta: number): void {
    this.send((codec) => codec.encodeMouseWheelScroll(axis, delta));
  }

  /** Takes a key as a keyboard event's `code` names it. */
  sendKeyboardInput(code: string, state: ButtonState): void {
    this.send((codec) => codec.encodeKeyboardInput(code, state));
  }

  sendSyncKeys(locks: SyncKeys): void {
    this.send((codec) => codec.encodeSyncKeys(locks));
  }

  /** Tells whether there was a connection to take the text. */
  sendClipboardData(clipboard: ClipboardText): boolean {
    return this.send((codec) => codec.encodeClipboardData(clipboard));
  }

  sendSessionSelection(sessionName: string): void {
    this.send((codec) => codec.encodeSessionSelection(sessionName));
  }

  sendChallengeResponse(answer: MfaAnswer): void {
    this.send((codec) => codec.encodeMfaJson(answer));
  }

  /** Lets the user pick a directory, and offers it to the desktop. */
  async shareDirectory(): Promise<SharedDirectory> {
    const directory = await this.directoryManager.shareDirectory();
    const { id: directoryId, name } = directory;
    this.send((codec) => codec.encodeSharedDirectoryAnnounce({ discard: 0, directoryId, name }));
    return directory;
  }

  unshareDirectory(directoryId: number): void {
    this.directoryManager.unshareDirectory(directoryId);
    this.send((codec) => codec.encodeSharedDirectoryRemoveRequest({ directoryId }));
  }

  listSharedDirectories(): SharedDirectory[] {
    return this.directoryManager.listSharedDirectories();
  }

  private send(encode: (codec: DesktopCodec) => Frame | Frame[]): boolean {
    const { codec, transport } = this.connection ?? {};
    if (!codec || !transport) {
      this.logger.info('Transport is not ready, discarding message');
      return false;
    }
    for (const frame of [encode(codec)].flat()) transport.send(frame);
    return true;
  }

  /** Settles when the connection is over, with what tells the listeners why. */
  private processMessages(connection: Connection, transport: RimoTransport): Promise<() => void> {
    const { transportClose, error } = this.events;
    return new Promise((resolve) => {
      const subscriptions = [
        transport.onMessage(async (frame) => {
          try {
            await this.processMessage(connection, connection.codec.decodeMessage(frame));
          } catch (failure) {
            end(() => error.emit(ensureError(failure)));
            connection.abortController.abort();
          }
        }),
        transport.onError((failure) =>
          end(() => transportClose.emit(isAbortError(failure) ? undefined : ensureError(failure))),
        ),
        transport.onComplete(() => end(() => transportClose.emit())),
      ];
      function end(report: () => void): void {
        for (const unsubscribe of subscriptions) unsubscribe();
        resolve(report);
      }
    });
  }

  private async processMessage(connection: Connection, message: DecodedMessage): Promise<void> {
    const { events, logger } = this;
    switch (message.kind) {
      case 'serverHello':
        return this.handleServerHello(connection, message.data);
      case 'rdpConnectionActivated':
        return this.handleActivation(connection, message.data);
      case 'rdpFastPathPdu':
        if (!connection.fastPathProcessor) throw new Error('FastPathProcessor not initialized');
        return connection.fastPathProcessor.process(message.data);
      case 'pngFrame':
        return events.pngFrame.emit(message.data);
      case 'clipboardData':
        return events.clipboardData.emit(message.data);
      case 'rimoAlert':
        return this.handleAlert(message.data.message, message.data.severity);
      case 'mfaChallenge':
        return this.handleMfaChallenge(message.data);
      case 'latencyStats':
        return events.latencyStats.emit(message.data);
      case 'sharedDirectoryAcknowledge':
        return this.handleDirectoryAcknowledge(message.data);
      case 'sharedDirectoryInfoRequest':
      case 'sharedDirectoryCreateRequest':
      case 'sharedDirectoryDeleteRequest':
      case 'sharedDirectoryListRequest':
      case 'sharedDirectoryReadRequest':
      case 'sharedDirectoryWriteRequest':
      case 'sharedDirectoryMoveRequest':
      case 'sharedDirectoryTruncateRequest':
        return answerDirectoryRequest(message, {
          codec: connection.codec,
          directoryManager: this.directoryManager,
          logger,
          send: (frame) => connection.transport?.send(frame),
          warn: (text) => this.warn(events.warning, text),
          warnOfClient: (text) => this.warn(events.clientWarning, text),
        });
      case 'rimobUpgrade':
        return upgrade(connection);
      case 'clientScreenSpec':
        return logger.warn('received unexpected client screen spec message');
      case 'mouseButton':
        return logger.warn('received unexpected mouse button message');
      case 'mouseMove':
        return logger.warn('received unexpected mouse move message');
      case 'unknown':
        return logger.info('received unknown message type');
      case 'unsupported':
        return logger.info(`received message type not supported by this client ${message.data}`);
      default:
        assertUnreachable(message);
    }
  }

  private handleServerHello(connection: Connection, hello: ServerHello): void {
    this.hidpiSupported = hello.hidpiSupported;
    this.events.serverCapabilities.emit({
      directoryRemoval: hello.directoryRemovalSupport,
      multidirectorySharing: hello.multidirectorySharingSupported,
      availableSessions: hello.sessions,
    });
    this.handleActivation(connection, hello.activationEvent);
  }

  /** The decoder is there before the screen learns of its new size. */
  private handleActivation(connection: Connection, activation: ConnectionActivation): void {
    const { screenWidth: width, screenHeight: height } = activation;
    this.logger.info(`screen spec received from server ${width} x ${height}`);
    this.logger.info(`setting up fast path processor with screen spec ${width} x ${height}`);
    connection.fastPathProcessor?.close();
    connection.fastPathProcessor = new FastPathProcessor(activation, {
      draw: (frame) => this.events.bmpFrame.emit(frame),
      respond: (response) => connection.transport?.send(connection.codec.encodeRdpResponsePdu(response)),
      point: (pointer) => this.events.pointer.emit(pointer),
    });
    this.events.screenSpec.emit({ width, height, scale: 100 });
  }

  private handleAlert(message: string, severity: Severity): void {
    switch (severity) {
      case Severity.Error:
        throw new RimoError(message);
      case Severity.Warning:
        return this.warn(this.events.warning, message);
      default:
        this.logger.info(message);
        this.events.info.emit(message);
    }
  }

  /** A second factor is asked for by the daemon; a desktop that asks by itself waits in vain. */
  private handleMfaChallenge({ mfaType }: MfaChallenge): void {
    if (mfaType === 'n')
      return this.logger.info('The desktop asks for a second factor, which stays unanswered.');
    throw new Error(
      'Multifactor authentication is required for accessing this desktop, \
      however the U2F API for hardware keys is not supported for desktop sessions. \
      Please notify your system administrator to update cluster settings \
      to use WebAuthn as the second factor protocol.',
    );
  }

  private handleDirectoryAcknowledge({ directoryId, errCode }: SharedDirectoryAcknowledge): void {
    const name = this.directoryManager.getSharedDirectory(directoryId)?.getDirectoryName();
    if (name === undefined) return;
    if (errCode === SharedDirectoryErrCode.Nil) return this.logger.info(`Started sharing directory: ${name}`);
    this.warn(
      this.events.warning,
      `Failed to share directory '${name}', drive redirection may be disabled on the RDP server.`,
    );
  }

  private warn(event: EventSource<[string]>, text: string): void {
    this.logger.warn(text);
    event.emit(text);
  }
}

function createCodec(mode: ConnectPolicy['mode']): DesktopCodec {
  switch (mode) {
    case 'rimo':
      return new RimoCodec();
    case 'rimob':
      return new RimobCodec();
    default:
      return assertUnreachable(mode);
  }
}

/** From here on both sides speak rimob. */
function upgrade(connection: Connection): void {
  const codec = new RimobCodec();
  connection.codec = codec;
  connection.transport?.send(codec.encodeClientHello(connection.options));
}
