/**
 * Whether a click or the focus leads away from something that closes then. A notice comes by itself, and the menu that
 * copies and pastes is the shell's, which draws it beside the page's body: after both, the user goes on with their work.
 */
export function isElsewhere(place: EventTarget | null): place is Element {
  return place instanceof Element && document.body.contains(place) && !place.closest('.ignore-click');
}

/**
 * Calls back for the clicks that lead away from something, for which `isPartOf` says what belongs to it. They begin
 * elsewhere, too: text can be marked, and a button let go, beyond every edge. Returns a function that ends this.
 */
export function onClickElsewhere(isPartOf: (place: Element) => boolean, handle: () => void): () => void {
  const leadsAway = ({ target }: Event) => isElsewhere(target) && !isPartOf(target);
  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  let hasBegun = false;
  const notePress = (event: Event) => {
    hasBegun = leadsAway(event);
  };
  window.addEventListener('mousedown', notePress, options);
  window.addEventListener('click', (event) => hasBegun && leadsAway(event) && handle(), options);
  return () => listeners.abort();
}
