import { Box } from '#design/Box';
import { DemoTerminal } from '#shared/components/DemoTerminal';
import {
  FileTransfer,
  FileTransferActionBar,
  FileTransferContextProvider,
  type TransferHandlers,
} from '#shared/components/FileTransfer';
import { createFileTransferEventsEmitter } from '#shared/libs/fileTransferListeners';
import { Example } from '../Example';
import type { Section } from '../section';

export const section: Section = {
  title: 'Terminals',
  group: 'Buttons and inputs',
  Component: () => (
    <>
      <Example title="An example session" note="It runs nothing.">
        <DemoTerminal
          width={420}
          title="A title that is longer than the window of the terminal, so it is cut"
          text={
            '$ curl https://billing.halden.example\n{"status":"ok","since":"2026-03-01T08:00:00Z","version":"4.2.0"}'
          }
        />
        <DemoTerminal width={200} title="psql" text="orders=> select 1;" />
      </Example>
      <Example title="Files to and from a server" note="A path with “fail” in it fails half-way.">
        <FileTransferContextProvider>
          <FileTransferActionBar isConnected />
          <Box width={500}>
            <FileTransfer transferHandlers={transferHandlers} />
          </Box>
        </FileTransferContextProvider>
      </Example>
    </>
  ),
};

const transferHandlers: TransferHandlers = {
  getDownloader: async (path, abortController) => pretend(path, abortController.signal),
  getUploader: async (path, file, abortController) => pretend(path + file.name, abortController.signal),
};

function pretend(path: string, signal: AbortSignal): ReturnType<TransferHandlers['getDownloader']> {
  const transfer = createFileTransferEventsEmitter();
  const fails = path.includes('fail');
  const steps = fails ? 5 : 10;
  for (let step = 1; step <= steps; step++)
    setTimeout(() => signal.aborted || transfer.emitProgress(step * 10), step * 400);
  setTimeout(() => {
    if (signal.aborted) return;
    if (fails) transfer.emitError(new Error('There is no such file.'));
    else transfer.emitComplete();
  }, steps * 400);
  signal.addEventListener('abort', () => transfer.emitError(signal.reason));
  return Promise.resolve(transfer);
}
