/**
 * The context of a surface whose picture lies in the page's memory. The graphics card loses its own when its driver starts
 * anew, as after the computer's sleep, and no desktop sends a picture twice.
 */
export function getDrawingContext(canvas: HTMLCanvasElement): CanvasRenderingContext2D | null {
  return canvas.getContext('2d', { willReadFrequently: true });
}
