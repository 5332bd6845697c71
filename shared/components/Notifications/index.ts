export { NotificationBody, shortTextCss, textCss } from './NotificationBody';
export { NotificationIcon } from './NotificationIcon';
export { Notifications } from './Notifications';
export { autoRemoveDurationMs, CloseIcon, ToastNotification } from './ToastNotification';
export { notificationColors, type ToastItem } from './toastLooks';
