import { type RefObject, useLayoutEffect, useRef } from 'react';
import { noteMove } from '../services/strayInput';

/**
 * For lists whose rows move or change by themselves. Takes what tells the rows apart, in their order, and gives the ref
 * of the element around them, which then takes no click until a pause. `controls` is where the user moves the rows: the
 * list itself, unless something around it does so, too.
 */
export function useMoveGuard<List extends Element>(
  rows: readonly unknown[],
  controls?: Element,
): RefObject<List | null> {
  const list = useRef<List>(null);
  const before = useRef(rows);
  useLayoutEffect(() => {
    const hasMoved = before.current.some((row, index) => index < rows.length && row !== rows[index]);
    before.current = rows;
    if (hasMoved && list.current) noteMove(list.current, controls);
  });
  return list;
}
