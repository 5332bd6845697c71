import { test } from 'vitest';
import type { Figure } from './figuresTable';

declare module 'vitest' {
  interface TaskMeta {
    figures?: Figure[];
  }
}

/** A measurement runs as a test, so that one that fails or hangs ends by itself and leaves the others alone. */
export function measure(title: string, getFigures: () => Promise<Figure[]>): void {
  test(title, async ({ task }) => {
    task.meta.figures = await getFigures();
  });
}
