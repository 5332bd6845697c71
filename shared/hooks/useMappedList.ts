import { useMemo } from 'react';

/** Maps a growing list, each element only once. Pass the same function as long as its inputs are the same. */
export function useMappedList<Item extends object, Mapped>(
  items: readonly Item[],
  map: (item: Item) => Mapped,
): Mapped[] {
  const known = useMemo(() => ({ map, results: new WeakMap<Item, Mapped>() }), [map]);
  return useMemo(
    () =>
      items.map((item) => {
        const result = known.results.get(item) ?? known.map(item);
        known.results.set(item, result);
        return result;
      }),
    [items, known],
  );
}
