/** The `ref` of an alert that a form shows at its top: in a low window the user has scrolled down to its button. */
export function scrollIntoView(element: HTMLElement | null): void {
  element?.scrollIntoView({ block: 'center' });
}
