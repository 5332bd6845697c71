import type { Canvas } from './picture';
import type { Point } from './program';

export type Button = { label: string; left: number; top: number; width: number; press(): void };

const HEIGHT = 26;

export function drawButtons(canvas: Canvas, buttons: readonly Button[]): void {
  canvas.font = '13px Strong';
  canvas.textAlign = 'center';
  for (const { label, left, top, width } of buttons) {
    canvas.fillStyle = '#e4e9f0';
    canvas.fillRect(left, top, width, HEIGHT);
    canvas.fillStyle = '#1d2b3a';
    canvas.fillText(label, left + width / 2, top + HEIGHT / 2);
  }
  canvas.textAlign = 'left';
}

export function findButton(buttons: readonly Button[], { x, y }: Point): Button | undefined {
  return buttons.find(
    ({ left, top, width }) => x >= left && x < left + width && y >= top && y < top + HEIGHT,
  );
}
