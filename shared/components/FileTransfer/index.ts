export { FileTransfer, type KeepOpen, type TransferHandlers } from './FileTransfer';
export { FileTransferActionBar } from './FileTransferActionBar';
export { FileTransferContextProvider } from './FileTransferContext';
