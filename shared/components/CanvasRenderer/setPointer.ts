import type { PointerChange } from '#shared/libs/rimo/fastPath/fastPathCallbacks';

/** Browsers refuse larger cursors near the window's edges. */
const MAX_CURSOR_SIZE = 32;

/** The newest pointer of each element. Only the one that is left at the next refresh of the screen is shown. */
const nextPointers = new WeakMap<HTMLElement, PointerChange>();

/** Shows the desktop's pointer as the element's own cursor. */
export function setPointer(element: HTMLElement, pointer: PointerChange): void {
  if (!nextPointers.has(element)) {
    requestAnimationFrame(() => {
      const newest = nextPointers.get(element);
      nextPointers.delete(element);
      if (newest) showPointer(element, newest);
    });
  }
  nextPointers.set(element, pointer);
}

function showPointer(element: HTMLElement, { data, hotspot_x, hotspot_y }: PointerChange): void {
  if (typeof data === 'boolean') {
    element.style.cursor = data ? 'default' : 'none';
    return;
  }
  const { width, height, colorSpace } = data;
  const image = makeCanvas(width, height);
  image.getContext('2d', { colorSpace })?.putImageData(data, 0, 0);
  const scale = Math.min(1, MAX_CURSOR_SIZE / width, MAX_CURSOR_SIZE / height);
  const url = (scale < 1 ? shrink(image, scale, colorSpace) : image).toDataURL();
  const hotspot = [hotspot_x, hotspot_y].map((place) => Math.round(place * scale)).join(' ');
  element.style.cursor = `url("${url}") ${hotspot}, auto`;
}

function shrink(
  image: HTMLCanvasElement,
  scale: number,
  colorSpace: PredefinedColorSpace,
): HTMLCanvasElement {
  const small = makeCanvas(Math.trunc(image.width * scale), Math.trunc(image.height * scale));
  small.getContext('2d', { colorSpace })?.drawImage(image, 0, 0, small.width, small.height);
  return small;
}

function makeCanvas(width: number, height: number): HTMLCanvasElement {
  return Object.assign(document.createElement('canvas'), { width, height });
}
