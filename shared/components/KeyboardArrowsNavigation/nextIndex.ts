/** The keys that a navigable list takes for itself, also while a search field has the focus. */
export type KeyboardArrowNavigationKeys = 'ArrowDown' | 'ArrowUp' | 'Enter';

/** The row to which an arrow key leads: the next one in its direction, or from the last one the first at the other end. */
export function findNextIndex(
  key: Exclude<KeyboardArrowNavigationKeys, 'Enter'>,
  activeIndex: number,
  indexes: Iterable<number>,
): number {
  const rows = [...indexes].sort((a, b) => a - b);
  const next =
    key === 'ArrowDown'
      ? (rows.find((index) => index > activeIndex) ?? rows.at(0))
      : (rows.findLast((index) => index < activeIndex) ?? rows.at(-1));
  return next ?? activeIndex;
}
