import type { NotificationsService } from './notificationsService';

type Entry = { key: string; title: string; text: string };

/**
 * Reports what can happen to many things at once, as without a network, in one toast that counts and lists them. Gives
 * what takes this entry off the list again, and the toast away with the last one.
 */
export function notifyInList(
  notificationsService: NotificationsService,
  { key, title, text }: Entry,
): () => void {
  const getList = () => {
    const content = notificationsService.state.get(key)?.content;
    return (typeof content === 'object' && content.list) || [];
  };
  const show = (list: string[]) => {
    const count = list.length > 1 ? ` (${list.length})` : '';
    notificationsService.notifyError({ key, title: title + count, list });
  };
  show([...getList(), text]);
  return () => {
    const reported = getList();
    const list = reported.filter((other) => other !== text);
    // It may be off the list already, and the toast would only draw attention once more.
    if (list.length === reported.length) return;
    if (list.length > 0) show(list);
    else notificationsService.removeNotification(key);
  };
}
