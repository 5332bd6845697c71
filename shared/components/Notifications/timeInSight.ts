/** Before a window out of sight stands still, the browser draws about four more pictures. */
const PICTURES = 10;
/** A picture that takes longer was held back. */
const LATE_MS = 500;

/**
 * Calls back after this time, unless the element is out of sight by then: in that case the time begins anew when the user
 * is back. GNOME on Wayland tells no page that its window is minimised or on another workspace, but takes no pictures of it.
 */
export function afterTimeInSight(
  { style }: HTMLElement,
  callback: () => void,
  durationMs: number,
): () => void {
  let timer: ReturnType<typeof setTimeout>;
  let picture = 0;
  function begin() {
    style.opacity = '';
    timer = setTimeout(() => draw(PICTURES), durationMs);
  }
  function draw(left: number) {
    const start = performance.now();
    // Only a change makes a new picture; nobody notices this one.
    style.opacity = left % 2 ? '' : '0.99';
    picture = requestAnimationFrame(() => {
      if (performance.now() - start > LATE_MS) begin();
      else if (left > 1) draw(left - 1);
      else callback();
    });
  }
  begin();
  return () => {
    clearTimeout(timer);
    cancelAnimationFrame(picture);
    style.opacity = '';
  };
}
