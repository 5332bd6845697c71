import { type RefObject, useLayoutEffect, useState } from 'react';
import { observeSize } from '#shared/libs/observeSize';

/**
 * Derives a value, such as a number of columns, from the width of an element, which must have no padding. The value is
 * known before the first paint, and stays while the element is hidden. Pass the same rule each time.
 */
export function useWidthRule<Value>(
  element: RefObject<Element | null>,
  rule: (width: number) => Value,
  initial: Value,
): Value {
  const [value, setValue] = useState(initial);
  useLayoutEffect(() => {
    if (!element.current) return;
    const update = ({ width }: { width: number }) => {
      if (width > 0) setValue(() => rule(width));
    };
    update(element.current.getBoundingClientRect());
    return observeSize(element.current, update);
  }, [element, rule]);
  return value;
}
