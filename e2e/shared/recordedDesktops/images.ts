import { makePngFrameRenderer } from '#shared/components/CanvasRenderer/pngFrameRenderer';

/**
 * Shows PNG images, which some servers send in place of RDP output: a large one that takes long to decode, a broken
 * one, and a small green one. Returns what is left of them on the canvas.
 */
async function showImages() {
  const canvas = document.querySelector('canvas');
  const context = canvas?.getContext('2d');
  if (!canvas || !context) throw new Error('There is nothing to draw on.');
  const getColor = (x: number) => [...context.getImageData(x, 0, 1, 1).data];
  context.reset();
  const renderer = makePngFrameRenderer(canvas);
  const show = (data: string, left = 0) => renderer.pushFrame({ left, top: 0, right: 0, bottom: 0, data });
  show(paintImage(800, () => (Math.random() * 2 ** 32) | 0xff000000));
  show('data:,');
  show(paintImage(10, () => 0xff00ff00));
  // All others are done when the last one shows.
  const last = paintImage(10, () => 0xffffffff);
  show(last, 900);
  while (!getColor(900)[0]) await new Promise(requestAnimationFrame);
  renderer.stop();
  return { small: getColor(0), hasLarge: getColor(600)[3] === 255 };
}

function paintImage(size: number, getPixel: () => number): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: size, height: size });
  const pixels = Uint32Array.from({ length: size * size }, getPixel);
  const image = new ImageData(new Uint8ClampedArray(pixels.buffer), size, size);
  canvas.getContext('2d')?.putImageData(image, 0, 0);
  return canvas.toDataURL();
}

/** Shows many images without animation frames, as in a hidden window that the system doesn't report as hidden. */
async function showImagesUnseen() {
  window.requestAnimationFrame = () => 1;
  const context = document.querySelector('canvas')?.getContext('2d');
  if (!context) throw new Error('There is nothing to draw on.');
  context.reset();
  const renderer = makePngFrameRenderer(context.canvas);
  const data = paintImage(10, () => 0xffffffff);
  for (let left = 0; left < 500; left++) renderer.pushFrame({ left, top: 0, right: 0, bottom: 0, data });
  while (!context.getImageData(300, 0, 1, 1).data[0]) await new Promise((resolve) => setTimeout(resolve, 20));
}

Object.assign(window, { showImages, showImagesUnseen });
