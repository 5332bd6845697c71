export { onEscapeKey } from './escapeKey';
export { type BackdropProps, Modal, type ModalProps } from './Modal';
