type Listener = (event: KeyboardEvent) => void;

const listeners = new Set<Listener>();

/** All that listen at the time of a press hear of it, even if the first of them removes the others. */
function tellListeners(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.defaultPrevented) return;
  for (const listener of Array.from(listeners)) listener(event);
}

/**
 * Calls back for every press of the Escape key that nobody has handled yet, in the order in which the listeners
 * were added. Returns a function that ends this.
 */
export function onEscapeKey(listener: Listener): () => void {
  if (listeners.size === 0) document.addEventListener('keydown', tellListeners);
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) document.removeEventListener('keydown', tellListeners);
  };
}
