export { FileTransfer, type TransferHandlers } from './FileTransfer';
export { FileTransferActionBar } from './FileTransferActionBar';
export { FileTransferContextProvider } from './FileTransferContext';
