/**
 * Keeps the keyboard near where it was when the element that has the focus vanishes, such as a button that was pressed, or
 * is disabled, such as a field whose form is sent: what is around it gets the focus, the nearest first, if it has a
 * `tabIndex`. Where nothing of that is left, as with a search that closes, the focus goes back the way it came. Otherwise
 * the next press of the Tab key would begin at the top of the window. A field that is enabled again gets the focus back.
 */
export function keepFocus(): void {
  /** What is around the elements that had the focus, the latest first. Never a button: the next key would press it. */
  let trail: HTMLElement[] = [];

  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    if (!(target instanceof HTMLElement)) return;
    const surroundings = getSurroundings(target);
    if (relatedTarget) {
      trail = [...new Set([...surroundings, ...trail])].filter(({ isConnected }) => isConnected);
      return;
    }
    // Only then it is gone, and whatever takes its place has asked for the focus.
    queueMicrotask(() => {
      if (canTakeFocus(target) || document.activeElement !== document.body) return;
      const heir = [...surroundings, ...trail].find(canTakeFocus);
      heir?.focus({ preventScroll: true });
      if (heir && target.matches(':disabled')) focusWhenEnabled(target, heir);
    });
  });
}

function canTakeFocus(element: HTMLElement): boolean {
  const isShown = element.isConnected && element.checkVisibility({ visibilityProperty: true });
  return isShown && !element.matches(':disabled');
}

function getSurroundings(element: HTMLElement): HTMLElement[] {
  const parent = element.parentElement?.closest<HTMLElement>('[tabindex]');
  return parent ? [parent, ...getSurroundings(parent)] : [];
}

function focusWhenEnabled(element: HTMLElement, heir: HTMLElement): void {
  const observer = new MutationObserver(() => {
    observer.disconnect();
    if (document.activeElement === heir) element.focus({ preventScroll: true });
  });
  observer.observe(element, { attributeFilter: ['disabled'] });
}
