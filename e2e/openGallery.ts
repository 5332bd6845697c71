import { afterAll, inject } from 'vitest';
import { openPage } from './openPage';

/** Opens the gallery for the tests of one file; `show` turns to a single section. */
export async function openGallery(size?: { width?: number; height?: number }) {
  const { page, close } = await openPage(size);
  afterAll(close);
  const address = inject('galleryAddress');
  return {
    page,
    address,
    async show(section: string) {
      await page.goto(`${address}?only=${section}`);
    },
    /** Stops the page's clock, which `page.clock.runFor` then advances. */
    async stopClock() {
      await page.clock.install({ time: 0 });
      // A clock can't be set back, and on a busy computer this one has run for seconds by now.
      await page.clock.pauseAt(60_000);
    },
  };
}
