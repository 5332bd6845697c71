type Value = string | number;

/** Wraps each value of a flat scale as the style system wants its tokens. */
export function tokens<Scale extends Record<string, Value>>(
  scale: Scale,
): { [Key in keyof Scale]: { value: Scale[Key] } } {
  return Object.fromEntries(Object.entries(scale).map(([key, value]) => [key, { value }])) as {
    [Key in keyof Scale]: { value: Scale[Key] };
  };
}
