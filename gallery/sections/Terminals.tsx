import { Box } from '#design/Box';
import { DemoTerminal } from '#shared/components/DemoTerminal';
import {
  FileTransfer,
  FileTransferActionBar,
  FileTransferContextProvider,
  type TransferHandlers,
} from '#shared/components/FileTransfer';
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
            <FileTransfer transferHandlers={transferHandlers} afterClose={() => {}} />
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
  const fails = path.includes('fail');
  return Promise.resolve({
    onProgress(listener) {
      for (let step = 1; step <= (fails ? 5 : 10); step++)
        setTimeout(() => signal.aborted || listener(step * 10), step * 400);
    },
    onComplete(listener) {
      if (!fails) setTimeout(() => signal.aborted || listener(), 4000);
    },
    onError(listener) {
      signal.addEventListener('abort', () => listener(signal.reason));
      if (fails) setTimeout(() => listener(new Error('There is no such file.')), 2000);
    },
  });
}
