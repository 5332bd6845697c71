/** Where the pointer is on the desktop, in its pixels. */
type DesktopPoint = { x: number; y: number; inBounds: boolean };

/** What of a canvas says how it is shown. */
type Surface = {
  width: number;
  height: number;
  getBoundingClientRect(): Pick<DOMRect, 'left' | 'top' | 'width' | 'height'>;
};

/** Undoes how the surface is shown: smaller where it doesn't fit, never larger, and in the middle. */
export function scaleEvent(
  { clientX, clientY }: Pick<MouseEvent, 'clientX' | 'clientY'>,
  surface: Surface,
): DesktopPoint {
  const { width, height } = surface;
  const box = surface.getBoundingClientRect();
  const scale = Math.min(1, box.width / width, box.height / height);
  const offsetX = (box.width - width * scale) / 2;
  const offsetY = (box.height - height * scale) / 2;
  const x = Math.round((clientX - box.left - offsetX) / scale);
  const y = Math.round((clientY - box.top - offsetY) / scale);
  return { x, y, inBounds: x >= 0 && x < width && y >= 0 && y < height };
}
