import type { BitmapFrame } from '#shared/libs/rimo/fastPath/fastPathCallbacks';
import { getDrawingContext } from './getDrawingContext';

/** Gives the function that puts a frame in place of what the surface shows there, at once. */
export function makeBitmapFrameRenderer(canvas: HTMLCanvasElement): (frame: BitmapFrame) => void {
  const context = getDrawingContext(canvas);
  return ({ image_data, left, top }) => context?.putImageData(image_data, left, top);
}
