export { DesktopSessionControls } from './controls/DesktopSessionControls';
export { DesktopSession, type DesktopSessionHandle } from './DesktopSession';
export type { DesktopControls } from './desktopControls';
export { AnotherSessionActive, DisconnectedState } from './OfflineScreens';
