/**
 * Keeps the keyboard near where it was when the element that has the focus vanishes or is switched off, such as a button
 * that was pressed: what is around it gets the focus, the nearest first, if it has a `tabIndex`. Otherwise the next
 * press of the Tab key would begin at the top of the window. A button that is switched on again gets the focus back.
 */
export function keepFocus(): void {
  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    if (relatedTarget || !(target instanceof HTMLElement)) return;
    const surroundings = getSurroundings(target);
    // Only then it is gone, and whatever takes its place has asked for the focus.
    queueMicrotask(() => {
      const isDisabled = target.matches(':disabled');
      if ((target.isConnected && !isDisabled) || document.activeElement !== document.body) return;
      const heir = surroundings.find((element) => element.isConnected && element.checkVisibility());
      heir?.focus({ preventScroll: true });
      if (heir && isDisabled) focusWhenEnabled(target, heir);
    });
  });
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
  heir.addEventListener('focusout', () => observer.disconnect(), { once: true });
}
