/** The layers that hold the keyboard's focus, in the order in which they began to. Only the last one acts. */
const focusTrapStack: HTMLElement[] = [];

/** Keeps the keyboard's focus inside a layer. Returns a function that ends this. */
export function holdFocusIn(layer: HTMLElement): () => void {
  let lastModalFocus = layer.contains(document.activeElement) ? document.activeElement : null;
  let lastTabKeyDirection: 'forward' | 'backward' | undefined;

  const isActive = () => focusTrapStack.at(-1) === layer;

  function handleFocus({ target }: FocusEvent) {
    if (!isActive() || !(target instanceof Element)) return;
    if (layer.contains(target)) {
      lastModalFocus = target;
    } else if (!layer.contains(lastModalFocus) || !tryToFocus(lastModalFocus)) {
      lastModalFocus = null;
      const { first, last } = getFocusableEnds(layer);
      if (lastTabKeyDirection) tryToFocus(lastTabKeyDirection === 'forward' ? first : last);
      else if (target instanceof HTMLElement) target.blur();
    }
    lastTabKeyDirection = undefined;
  }

  /** Leads from the last element to the first, and back. */
  function handleTabKey(event: KeyboardEvent) {
    if (event.key !== 'Tab' || event.defaultPrevented || !isActive()) return;
    lastTabKeyDirection = event.shiftKey ? 'backward' : 'forward';

    const { first, last } = getFocusableEnds(layer);
    const [end, start] = event.shiftKey ? [first, last] : [last, first];
    if (!end || !isSameStop(end, document.activeElement)) return;
    event.preventDefault();
    tryToFocus(start);
  }

  focusTrapStack.push(layer);
  document.addEventListener('focusin', handleFocus);
  document.addEventListener('keydown', handleTabKey);
  return () => {
    focusTrapStack.splice(focusTrapStack.indexOf(layer), 1);
    document.removeEventListener('focusin', handleFocus);
    document.removeEventListener('keydown', handleTabKey);
  };
}

function tryToFocus(element: Element | null | undefined): boolean {
  if (element instanceof HTMLElement) element.focus();
  return element === document.activeElement;
}

const focusable = [
  'button:enabled',
  'a[href]',
  'input:enabled:not([type=hidden])',
  'select:enabled',
  'textarea:enabled',
  '[tabindex]',
].join();

/** The first and the last element that the Tab key reaches in a layer. */
function getFocusableEnds(layer: HTMLElement) {
  const elements = Array.from(layer.querySelectorAll<HTMLElement>(focusable)).filter(
    (element) => element.tabIndex >= 0 && element.checkVisibility({ visibilityProperty: true }),
  );
  return { first: elements.at(0), last: elements.at(-1) };
}

/** The Tab key stops once at all radio buttons of one name. */
function isSameStop(a: Element, b: Element | null): boolean {
  const isRadio = (element: Element | null) =>
    element instanceof HTMLInputElement && element.type === 'radio';
  return a === b || (isRadio(a) && isRadio(b) && a.getAttribute('name') === b?.getAttribute('name'));
}
