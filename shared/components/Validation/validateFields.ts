import { flushSync } from 'react-dom';
import type { Validator } from './Validator';

/** Validates the fields in the element. If any is invalid, the first one gets the focus, and is scrolled into view. */
export function validateFields(validator: Validator, element: Element | null): boolean {
  // Renders the results at once, so that the first invalid field can be found.
  const isValid = flushSync(() => validator.validate());
  if (!isValid) element?.querySelector<HTMLElement>('[aria-invalid=true]')?.focus();
  return isValid;
}
