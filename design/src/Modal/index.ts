export { DialogTitleId } from './DialogTitleId';
export { onEscapeKey } from './layerStack';
export { type BackdropProps, Modal, type ModalProps } from './Modal';
export { ToastLayer } from './ToastLayer';
