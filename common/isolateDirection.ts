const ISOLATE = '\u2068';
const END = '\u2069';

/**
 * For a name from elsewhere within a text: a mark in it that turns the direction of writing must not turn what follows.
 * All other names stay as they are.
 */
export function isolateDirection(name: string): string {
  if (!/[\u202a-\u202e\u2066-\u2069]/.test(name)) return name;
  // The name may end more than it has begun, and begin more than it ends.
  const count = (marks: RegExp) => 1 + (name.match(marks)?.length ?? 0);
  return ISOLATE.repeat(count(/\u2069/g)) + name + END.repeat(count(/[\u2066-\u2068]/g));
}
