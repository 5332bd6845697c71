type Callback = (size: { width: number; height: number }) => void;

const callbacks = new WeakMap<Element, Callback>();
let observer: ResizeObserver | undefined;

/**
 * Tells the size of an element's content, at first and after each change, and returns the function that ends that. One
 * observer serves all elements: their callbacks run together, right after the browser has laid out the page, and may
 * read positions for free as long as none of them writes.
 */
export function observeSize(element: Element, callback: Callback): () => void {
  observer ??= new ResizeObserver((entries) => {
    for (const { target, contentRect } of entries) callbacks.get(target)?.(contentRect);
  });
  callbacks.set(element, callback);
  observer.observe(element);
  return () => {
    callbacks.delete(element);
    observer?.unobserve(element);
  };
}
