/** A record of the daemon that is known to have a URI of this kind. */
export type WithUri<Uri extends string, Message extends { uri: string }> = Message & { uri: Uri };

/**
 * Gives a record's URI the type that the caller expects. The daemon sends plain texts, so call this where its records
 * come in, and nowhere else.
 */
export function withUri<Uri extends string, Message extends { uri: string }>(
  message: Message,
): WithUri<Uri, Message> {
  return message as WithUri<Uri, Message>;
}
