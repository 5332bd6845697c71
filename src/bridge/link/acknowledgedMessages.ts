import type { SerializedError } from '#common/serializedError';

/** Sent by the main process, which waits for the acknowledgement with the same id. */
export type DataMessage = { type: 'data'; id: string; payload: unknown };

export type MessageAck = {
  type: 'ack';
  id: string;
  /** Present when the payload could not be processed. */
  error?: SerializedError;
};

export function isDataMessage(value: unknown): value is DataMessage {
  return isMessageOfType(value, 'data');
}

export function isMessageAck(value: unknown): value is MessageAck {
  return isMessageOfType(value, 'ack');
}

function isMessageOfType(value: unknown, type: string): boolean {
  return typeof value === 'object' && value !== null && 'type' in value && value.type === type;
}
