import { expect, vi } from 'vitest';
import type { AppContext } from '#src/ui/services/appContext';
import type { DialogOfKind, ModalDialog } from '#src/ui/services/dialogs/dialog';

/** Waits until a dialog of this kind is in front, and closes it. The test answers by the callbacks in the result. */
export async function whenAsked<Kind extends ModalDialog['kind']>(
  { modalsService }: AppContext,
  kind: Kind,
): Promise<DialogOfKind<Kind>> {
  return await vi.waitFor(() => {
    const { regular, important } = modalsService.state;
    const open = important.at(-1) ?? regular;
    expect(open?.dialog.kind).toBe(kind);
    open?.close();
    return open?.dialog as DialogOfKind<Kind>;
  });
}

/** Checks that there is only one toast, with this text, and presses its "Retry" button. */
export function retryAfter(
  { notificationsService }: AppContext,
  expected: { title: string; description: string },
): void {
  const [toast, ...others] = notificationsService.getNotifications();
  expect(others).toEqual([]);
  expect(toast?.content).toMatchObject({ ...expected, action: { content: 'Retry' } });
  if (typeof toast?.content === 'object' && toast.content.action && 'onClick' in toast.content.action) {
    toast.content.action.onClick();
  }
  expect(notificationsService.getNotifications()).toEqual([]);
}
