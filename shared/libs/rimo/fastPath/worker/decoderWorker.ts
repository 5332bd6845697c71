import type { DecoderOutput, DecoderReply, DecoderRequest } from '../decoderMessages';
import { loadLibrary } from './decodingLibrary';
import { FastPathDecoder } from './fastPathDecoder';

type Desktop = { id: number; decoder: FastPathDecoder };

let desktop: Desktop | undefined;

addEventListener('message', ({ data }: MessageEvent<DecoderRequest>) => void answer(data));
// A fault inside the library can show in a promise of its own alone.
addEventListener('unhandledrejection', ({ reason }) => reply({ kind: 'broken', error: reason }));

loadLibrary().then(
  () => reply({ kind: 'ready' }),
  (error) => reply({ kind: 'broken', error }),
);

async function answer(request: DecoderRequest): Promise<void> {
  switch (request.kind) {
    case 'activate':
      desktop = { id: request.id, decoder: new FastPathDecoder(request.activation) };
      return;
    case 'process':
      if (desktop) await process(desktop, request.pdu);
      return;
    case 'close': {
      const closed = desktop;
      desktop = undefined;
      await closed?.decoder.close();
      return;
    }
  }
}

async function process({ id, decoder }: Desktop, pdu: Uint8Array<ArrayBuffer>): Promise<void> {
  try {
    const outputs = await decoder.process(pdu);
    reply({ kind: 'processed', id, outputs }, outputs.flatMap(getBuffers));
  } catch (error) {
    reply({ kind: 'failed', id, error });
  }
}

function reply(message: DecoderReply, transfer: Transferable[] = []): void {
  postMessage(message, { transfer });
}

/** What needn't be copied on its way. A pointer stays here as well: the desktop can come back to it. */
function getBuffers(output: DecoderOutput): ArrayBuffer[] {
  switch (output.kind) {
    case 'bitmap':
      return [output.bitmap.pixels.buffer];
    case 'response':
      return [output.response.buffer];
    case 'pointer':
      return [];
  }
}
