import { resizeWindow } from './resizeWindow';
import { Screen } from './screen';
import type { Application } from './startApplication';

/** Goes to the cluster of the demo world in which the user is logged in from the start. */
export async function openHalden(
  application: Application,
  size = { width: 1280, height: 800 },
): Promise<Screen> {
  const screen = new Screen(await application.getNextPage());
  await resizeWindow(screen.page, size);
  await screen.getProfile('access.halden.example').click();
  return screen;
}
