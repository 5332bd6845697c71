export { DialogTitleId, getDialogTextId } from './DialogTitleId';
export { closeMenus, isDialogOpen, onEscapeKey } from './layerStack';
export { type BackdropProps, Modal, type ModalProps } from './Modal';
export { ToastLayer } from './ToastLayer';
export { giveFocusBack } from './useFocusRestoring';
