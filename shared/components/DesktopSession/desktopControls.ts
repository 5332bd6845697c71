import type { LatencyStats } from '#shared/libs/rimo/codec/decodedMessage';
import type { SharedDirectory } from '#shared/libs/rimo/sharedDirectories/sharedDirectoryManager';
import type { SessionAlert } from './useDesktopSession';

/** What the controls of a session show, and what they can do. */
export type DesktopControls = {
  /** Whether the user sees the desktop. */
  isConnected: boolean;
  latencyStats?: LatencyStats;
  canShareDirectory: boolean;
  directorySharingMessage: string;
  sharedDirectories: SharedDirectory[];
  onAddSharedDirectory(): void;
  onRemoveSharedDirectory(id: number): void;
  canRemoveSharedDirectory: boolean;
  canShareMultipleDirectories: boolean;
  maxSharedDirectories: number;
  isSharingClipboard: boolean;
  clipboardSharingMessage: string;
  alerts: SessionAlert[];
  onRemoveAlert(id: string): void;
  hiDpiEnabled: boolean;
  onToggleHiDpi(): void;
  screenIsHiDpi: boolean;
  hiDpiSupported: boolean;
  onCtrlAltDel(): void;
  onDisconnect(): void;
};
