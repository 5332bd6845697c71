export { Dialog, type DialogProps } from './Dialog';
export { DialogConfirmation } from './DialogConfirmation';
export { DialogContent, DialogFooter, DialogHeader, DialogTitle } from './dialogParts';
