/**
 * Calls back when the window comes to a screen with another number of device pixels to a pixel, or the user zooms.
 * Returns the function that ends that.
 */
export function watchPixelRatio(callback: () => void): () => void {
  let query: MediaQueryList;
  function watchCurrentRatio(): void {
    query = matchMedia(`(resolution: ${devicePixelRatio}dppx)`);
    query.addEventListener('change', handleChange, { once: true });
  }
  function handleChange(): void {
    watchCurrentRatio();
    callback();
  }
  watchCurrentRatio();
  return () => query.removeEventListener('change', handleChange);
}
