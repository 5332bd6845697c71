export { Dialog } from './Dialog';
export { DialogConfirmation } from './DialogConfirmation';
export { DialogContent, DialogFooter, DialogHeader, DialogTitle } from './dialogParts';
