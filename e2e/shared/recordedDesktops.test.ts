import { expect, onTestFinished, test } from 'vitest';
import { openBuiltPage } from '../../scripts/builtPage.mjs';

test('The output of real RDP servers gives the pictures that they had', async () => {
  const { page, address, close } = await openBuiltPage('e2e/shared/recordedDesktops/player.html');
  onTestFinished(close);
  await page.goto(address);

  expect(await page.evaluate('play("terminal")')).toEqual({ responses: 12, pointers: [], differences: 0 });
  expect(await page.evaluate('play("greeter")')).toEqual({
    responses: 0,
    pointers: ['32 × 32, 88 pixels, points at 15, 16', '32 × 32, 105 pixels, points at 0, 0'],
    differences: 0,
  });
});
