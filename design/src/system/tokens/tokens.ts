type Value = string | number;

/** Turns each value of a flat scale into a token of the style system. */
export function tokens<Scale extends Record<string, Value>>(
  scale: Scale,
): { [Key in keyof Scale]: { value: Scale[Key] } } {
  return Object.fromEntries(Object.entries(scale).map(([key, value]) => [key, { value }])) as {
    [Key in keyof Scale]: { value: Scale[Key] };
  };
}
