/** Compares plain data by structure. A field without a value counts: it is not the same as no field. */
export function equalsDeep(one: unknown, other: unknown): boolean {
  if (!isObject(one) || !isObject(other)) return one === other;
  if (Array.isArray(one) && Array.isArray(other)) return arrayObjectIsEqual(one, other);

  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && equalsDeep(one[key], other[key]))
  );
}

/** Compares lists element by element. */
export function arrayObjectIsEqual(one: readonly unknown[], other: readonly unknown[]): boolean {
  return one.length === other.length && one.every((element, index) => equalsDeep(element, other[index]));
}

export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}
