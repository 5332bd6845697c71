import type { MouseEvent } from 'react';

/**
 * The properties of a button that can't be used now. The browser's own `disabled` would take the focus from a button that
 * is off only while its action runs, and screen readers couldn't tell what becomes of it.
 */
export function switchOff<Props>(props: Props) {
  return {
    // The Tab key passes by, and a focus that is here already stays.
    tabIndex: -1,
    ...props,
    'aria-disabled': true,
    onMouseDown: (event: MouseEvent) => event.preventDefault(),
    onClick: ignore,
  };
}

/** Also the click with which the Enter key in a field submits a form. */
function ignore(event: MouseEvent) {
  event.preventDefault();
  event.stopPropagation();
}
