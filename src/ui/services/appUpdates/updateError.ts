/** Says what has failed before there was an update. */
export function getErrorTitle({ name }: { name: string }): string {
  return name === 'UnsupportedVersionError'
    ? 'Incompatible managed update version'
    : 'Unable to check for app updates';
}
