import { EventSource } from '#common/eventSource';
import type { ClipboardText, LatencyStats, PngFrame, ScreenSpec } from './codec/decodedMessage';
import type { BitmapFrame, PointerChange } from './fastPath/fastPathCallbacks';

type ServerCapabilities = {
  directoryRemoval: boolean;
  multidirectorySharing: boolean;
  /** By name. */
  availableSessions: string[];
};

/** What a client tells of its desktop. */
export class DesktopEvents {
  readonly transportOpen = new EventSource();
  /** The connection has ended, with an error unless somebody wanted its end. */
  readonly transportClose = new EventSource<[error?: Error]>();
  /** There was no connection, or what arrived has ended it. */
  readonly error = new EventSource<[Error]>();
  readonly serverCapabilities = new EventSource<[ServerCapabilities]>();
  readonly screenSpec = new EventSource<[ScreenSpec]>();
  readonly bmpFrame = new EventSource<[BitmapFrame]>();
  readonly pngFrame = new EventSource<[PngFrame]>();
  readonly pointer = new EventSource<[PointerChange]>();
  readonly clipboardData = new EventSource<[ClipboardText]>();
  readonly latencyStats = new EventSource<[LatencyStats]>();
  readonly warning = new EventSource<[string]>();
  /** Something on this computer didn't do what the desktop wanted. */
  readonly clientWarning = new EventSource<[string]>();
  readonly info = new EventSource<[string]>();
  /** The desktop asks for a second factor, and tells in JSON which one. */
  readonly mfaChallenge = new EventSource<[jsonString: string]>();
  /** Whoever draws the screen is to start with an empty one. */
  readonly reset = new EventSource();
}
