import { assertUnreachable, ensureError, isAbortError } from '#common/error';
import type { LogSink } from '#common/logger';
import type { EventSource } from '../eventSource';
import type {
  ConnectionActivation,
  DecodedMessage,
  MfaChallenge,
  ScreenSpec,
  ServerHello,
  SharedDirectoryAcknowledge,
} from './codec/decodedMessage';
import type { DesktopCodec, Frame } from './codec/desktopCodec';
import { Severity, SharedDirectoryErrCode } from './codec/protocolValues';
import { RimobCodec } from './codec/rimob/rimobCodec';
import type { DesktopEvents } from './desktopEvents';
import { FastPathProcessor, initWasm } from './fastPath/fastPathProcessor';
import type { RimoTransport } from './rimoTransport';
import { answerDirectoryRequest } from './sharedDirectories/answerDirectoryRequest';
import type { SharedDirectoryManager } from './sharedDirectories/sharedDirectoryManager';

export type ConnectOptions = { screenSpec?: ScreenSpec; keyboardLayout?: number };

/** What all connections of a client share. */
type ClientParts = { events: DesktopEvents; directoryManager: SharedDirectoryManager; logger: LogSink };

/** The desktop service has ended the session, and says why. */
export class RimoError extends Error {
  override readonly name = 'RimoError';
}

/** One connection to a desktop, from its first frame to its last. A late answer never reaches the next one. */
export class DesktopConnection {
  hidpiSupported = false;
  private readonly abortController = new AbortController();
  private transport: RimoTransport | undefined;
  private fastPathProcessor: FastPathProcessor | undefined;
  private isReplaced = false;

  constructor(
    private codec: DesktopCodec,
    private readonly options: ConnectOptions,
    private readonly client: ClientParts,
  ) {}

  /** Settles when the connection is over. */
  async run(getTransport: (signal: AbortSignal) => Promise<RimoTransport>): Promise<void> {
    const { events, logger } = this.client;
    const { signal } = this.abortController;
    await initWasm();
    // Nobody waits for it any more.
    if (signal.aborted) return;
    this.client.directoryManager.reset();
    let transport: RimoTransport;
    try {
      transport = await getTransport(signal);
    } catch (error) {
      if (!signal.aborted) events.error.emit(ensureError(error));
      return;
    }
    if (signal.aborted) return;

    this.transport = transport;
    const { screenSpec, keyboardLayout } = this.options;
    this.send((codec) => codec.encodeInitialMessages(screenSpec, keyboardLayout));
    events.transportOpen.emit();
    const reportEnd = await this.processMessages(transport);
    this.transport = undefined;
    this.fastPathProcessor?.close();
    logger.info('Transport is closed');
    if (!this.isReplaced) reportEnd();
  }

  cancel(): void {
    this.abortController.abort();
  }

  /** Ends it without a word, for another one takes its place. */
  replace(): void {
    this.isReplaced = true;
    this.cancel();
  }

  /** Tells whether there was a transport to take the frames. */
  send(encode: (codec: DesktopCodec) => Frame | Frame[]): boolean {
    if (!this.transport) {
      this.client.logger.info('Transport is not ready, discarding message');
      return false;
    }
    for (const frame of [encode(this.codec)].flat()) this.transport.send(frame);
    return true;
  }

  /** Settles when the connection is over, with what tells the listeners why. */
  private processMessages(transport: RimoTransport): Promise<() => void> {
    const { transportClose, error } = this.client.events;
    return new Promise((resolve) => {
      const subscriptions = [
        transport.onMessage(async (frame) => {
          try {
            await this.processMessage(this.codec.decodeMessage(frame));
          } catch (failure) {
            end(() => error.emit(ensureError(failure)));
            this.cancel();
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

  private async processMessage(message: DecodedMessage): Promise<void> {
    const { events, directoryManager, logger } = this.client;
    switch (message.kind) {
      case 'serverHello':
        return this.handleServerHello(message.data);
      case 'rdpConnectionActivated':
        return this.handleActivation(message.data);
      case 'rdpFastPathPdu':
        if (!this.fastPathProcessor) throw new Error('FastPathProcessor not initialized');
        return this.fastPathProcessor.process(message.data);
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
          codec: this.codec,
          directoryManager,
          logger,
          send: (frame) => this.send(() => frame),
          warn: (text) => this.warn(events.warning, text),
          warnOfClient: (text) => this.warn(events.clientWarning, text),
        });
      case 'rimobUpgrade':
        return this.upgrade();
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

  private handleServerHello(hello: ServerHello): void {
    this.hidpiSupported = hello.hidpiSupported;
    this.client.events.serverCapabilities.emit({
      directoryRemoval: hello.directoryRemovalSupport,
      multidirectorySharing: hello.multidirectorySharingSupported,
      availableSessions: hello.sessions,
    });
    this.handleActivation(hello.activationEvent);
  }

  /** The decoder is there before the screen learns of its new size. */
  private handleActivation(activation: ConnectionActivation): void {
    const { screenWidth: width, screenHeight: height } = activation;
    this.client.logger.info(`screen spec received from server ${width} x ${height}`);
    this.client.logger.info(`setting up fast path processor with screen spec ${width} x ${height}`);
    this.fastPathProcessor?.close();
    this.fastPathProcessor = new FastPathProcessor(activation, {
      draw: (frame) => this.client.events.bmpFrame.emit(frame),
      respond: (response) => this.send((codec) => codec.encodeRdpResponsePdu(response)),
      point: (pointer) => this.client.events.pointer.emit(pointer),
    });
    this.client.events.screenSpec.emit({ width, height, scale: 100 });
  }

  private handleAlert(message: string, severity: Severity): void {
    switch (severity) {
      case Severity.Error:
        throw new RimoError(message);
      case Severity.Warning:
        return this.warn(this.client.events.warning, message);
      default:
        this.client.logger.info(message);
        this.client.events.info.emit(message);
    }
  }

  /** A second factor is asked for by the daemon; a desktop that asks by itself waits in vain. */
  private handleMfaChallenge({ mfaType }: MfaChallenge): void {
    if (mfaType === 'n')
      return this.client.logger.info('The desktop asks for a second factor, which stays unanswered.');
    throw new Error(
      'Multifactor authentication is required for accessing this desktop, \
      however the U2F API for hardware keys is not supported for desktop sessions. \
      Please notify your system administrator to update cluster settings \
      to use WebAuthn as the second factor protocol.',
    );
  }

  private handleDirectoryAcknowledge({ directoryId, errCode }: SharedDirectoryAcknowledge): void {
    const name = this.client.directoryManager.getSharedDirectory(directoryId)?.getDirectoryName();
    if (name === undefined) return;
    if (errCode === SharedDirectoryErrCode.Nil)
      return this.client.logger.info(`Started sharing directory: ${name}`);
    this.warn(
      this.client.events.warning,
      `Failed to share directory '${name}', drive redirection may be disabled on the RDP server.`,
    );
  }

  private warn(event: EventSource<[string]>, text: string): void {
    this.client.logger.warn(text);
    event.emit(text);
  }

  /** From here on both sides speak rimob. */
  private upgrade(): void {
    const codec = new RimobCodec();
    this.codec = codec;
    this.send(() => codec.encodeClientHello(this.options));
  }
}
