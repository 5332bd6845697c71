import type { Key } from './keyboard';
import type { Canvas } from './picture';
import type { PointerShape } from './pointers';

/** In the units of the desktop, which stay as large where it has more pixels. */
export type Point = { x: number; y: number };
export type Size = { width: number; height: number };

/** What runs in a window of the desktop. It is painted anew after each event that it takes. */
export interface Program {
  readonly title: string;
  readonly size: Size;
  draw(canvas: Canvas, size: Size): void;
  press?(point: Point): void;
  /** Takes a turn of the wheel; more than 0 is up. */
  scroll?(distance: number): void;
  type?(key: Key): void;
  pointerAt?(point: Point): PointerShape;
  /** Paints as often as the viewer keeps up. */
  readonly isMoving?: boolean;
}
