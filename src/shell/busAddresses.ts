/**
 * Where the desktop's D-Bus is. Only the last start of the application may know the session that runs now, so ask anew
 * for each connection.
 */
export function getBusAddresses({
  DBUS_SESSION_BUS_ADDRESS,
  XDG_RUNTIME_DIR = '',
}: NodeJS.ProcessEnv): string[] {
  return (DBUS_SESSION_BUS_ADDRESS || `unix:path=${XDG_RUNTIME_DIR}/bus`).split(';').filter(Boolean);
}
