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
  };
}
