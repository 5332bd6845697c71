export { NotificationBody } from './NotificationBody';
export { NotificationIcon } from './NotificationIcon';
export { Notifications } from './Notifications';
export { ToastNotification } from './ToastNotification';
export { notificationColors, type ToastItem } from './toastLooks';
