import { type RefObject, useLayoutEffect, useRef } from 'react';
import { noteMove } from '../services/strayInput';

/**
 * For lists whose rows move or change by themselves. Takes what tells the rows apart, in their order, and gives the ref
 * of the element around them, which then takes no click until a pause. `controls` selects what around the list holds all
 * by which the user moves the rows, if the list itself doesn't.
 */
export function useMoveGuard<List extends Element>(
  rows: readonly unknown[],
  controls = '*',
): RefObject<List | null> {
  const list = useRef<List>(null);
  const before = useRef(rows);
  useLayoutEffect(() => {
    const hasMoved = before.current.some((row, index) => index < rows.length && row !== rows[index]);
    before.current = rows;
    if (hasMoved && list.current) noteMove(list.current, list.current.closest(controls) ?? undefined);
  });
  // What changes while the list is hidden, nobody has seen before.
  useLayoutEffect(
    () => () => {
      before.current = [];
    },
    [],
  );
  return list;
}
