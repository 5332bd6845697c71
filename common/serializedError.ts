import { ensureError } from './error';

/**
 * An error on its way from one process to another. The receiver reads it as it comes and tells its kind by `name`
 * and its own fields (`code`, `meta`), never by `instanceof`.
 */
export type SerializedError = {
  name: string;
  message: string;
  cause?: unknown;
  stack?: string;
  toStringResult?: string;
  $serializedError: true;
  [ownField: string]: unknown;
};

export function isSerialized(value: unknown): value is SerializedError {
  return (
    typeof value === 'object' &&
    value !== null &&
    '$serializedError' in value &&
    value.$serializedError === true &&
    'name' in value &&
    typeof value.name === 'string' &&
    'message' in value &&
    typeof value.message === 'string'
  );
}

/** Turns any thrown value into the record that crosses; a record that has crossed before stays as it is. */
export function serializeError(thrown: unknown): SerializedError {
  if (isSerialized(thrown)) return thrown;

  const error = ensureError(thrown);
  const { name: _, cause: __, stack: ___, message: ____, toString: _____, ...ownFields } = error;
  return {
    name: error.name,
    message: error.message,
    cause: error.cause,
    stack: error.stack,
    toStringResult: error.toString?.(),
    ...ownFields,
    $serializedError: true,
  };
}

/** Makes an error of the record again, for code that expects one. */
export function deserializeError(record: SerializedError): Error {
  const { name, message, cause, stack, toStringResult, $serializedError: _, ...ownFields } = record;
  const error = new Error(message);
  return Object.assign(error, ownFields, { name, cause, stack, toString: () => toStringResult });
}
