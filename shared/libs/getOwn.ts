/** Looks up a name that comes from outside. Inherited properties, such as `constructor`, are not found. */
export function getOwn<Value>(table: Partial<Record<string, Value>>, name: string): Value | undefined {
  return Object.hasOwn(table, name) ? table[name] : undefined;
}
