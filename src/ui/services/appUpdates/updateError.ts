import type { SerializedError } from '#common/serializedError';

/** Says what has failed before there was an update. */
export function getErrorTitle({ name }: SerializedError): string {
  return name === 'UnsupportedVersionError'
    ? 'Incompatible managed update version'
    : 'Unable to check for app updates';
}
