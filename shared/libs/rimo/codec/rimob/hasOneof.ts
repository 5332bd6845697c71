/** Returns whether one of the alternatives is set. */
export function hasOneof<Oneof extends { oneofKind: string | undefined }>(
  oneof: Oneof,
): oneof is Exclude<Oneof, { oneofKind: undefined }> {
  return oneof.oneofKind !== undefined;
}
