export { Notifications } from './Notifications';
export { ToastNotification } from './ToastNotification';
export type { ToastItem } from './toastLooks';
