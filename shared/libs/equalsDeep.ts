interface Options {
  /** Treats a field that is `undefined` as missing. */
  ignoreUndefined?: boolean;
}

/** Compares plain data by structure. A field that is `undefined` differs from a missing one, unless it is ignored. */
export function equalsDeep(one: unknown, other: unknown, options: Options = {}): boolean {
  if (!isObject(one) || !isObject(other)) return one === other;
  if (Array.isArray(one) && Array.isArray(other)) return arrayObjectIsEqual(one, other, options);

  const getKeys = (record: Record<string, unknown>) =>
    Object.keys(record).filter((key) => !options.ignoreUndefined || record[key] !== undefined);
  const keys = getKeys(one);
  return (
    keys.length === getKeys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && equalsDeep(one[key], other[key], options))
  );
}

/** Compares lists element by element. */
export function arrayObjectIsEqual(
  one: readonly unknown[],
  other: readonly unknown[],
  options?: Options,
): boolean {
  return (
    one.length === other.length && one.every((element, index) => equalsDeep(element, other[index], options))
  );
}

export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}
