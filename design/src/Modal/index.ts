export { type BackdropProps, Modal, type ModalProps } from './Modal';
