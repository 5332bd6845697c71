/** The `ref` of an alert at the top of a view. The user may have scrolled down to the button that causes the alert. */
export function scrollIntoView(element: HTMLElement | null): void {
  element?.scrollIntoView({ block: 'center' });
}
