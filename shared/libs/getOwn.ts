/** What a table holds under a name from outside, which can also be one that every object inherits. */
export function getOwn<Value>(table: Partial<Record<string, Value>>, name: string): Value | undefined {
  return Object.hasOwn(table, name) ? table[name] : undefined;
}
