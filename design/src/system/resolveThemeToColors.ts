const wholeReference = /^var\((--[\w-]+)\)$/;

/**
 * Replaces every CSS variable reference in a value, a list or a tree by what the window shows for it now. While
 * a view is being rebuilt for another colour mode this is still the old one: use `resolveColorTokens` there.
 */
export function resolveThemeToColors<Value>(value: Value): Value {
  const styles = window.getComputedStyle(document.documentElement);
  return resolve(value, styles) as Value;
}

function resolve(value: unknown, styles: CSSStyleDeclaration): unknown {
  if (typeof value === 'string') {
    const variable = wholeReference.exec(value)?.[1];
    return variable ? styles.getPropertyValue(variable).trim() : value;
  }
  if (Array.isArray(value)) return value.map((item) => resolve(item, styles));
  if (typeof value === 'object' && value !== null) {
    return Object.fromEntries(Object.entries(value).map(([key, child]) => [key, resolve(child, styles)]));
  }
  return value;
}
