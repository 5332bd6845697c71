import type { DecoderOutput, DecoderReply, DecoderRequest } from './decoderMessages';
import { loadLibrary } from './decodingLibrary';
import { FastPathDecoder } from './fastPathDecoder';

/** The connected desktops by id. */
const decoders = new Map<number, FastPathDecoder>();

addEventListener('message', ({ data }: MessageEvent<DecoderRequest>) => void answer(data));
// A fault inside the library can show in a promise of its own alone.
addEventListener('unhandledrejection', ({ reason }) => reply({ kind: 'broken', error: reason }));

loadLibrary().then(
  () => reply({ kind: 'ready' }),
  (error) => reply({ kind: 'broken', error }),
);

async function answer(request: DecoderRequest): Promise<void> {
  const { id } = request;
  switch (request.kind) {
    case 'activate':
      decoders.set(id, new FastPathDecoder(request.activation));
      return;
    case 'process':
      try {
        const outputs = (await decoders.get(id)?.process(request.pdu)) ?? [];
        reply({ kind: 'processed', id, outputs }, outputs.flatMap(getBuffers));
      } catch (error) {
        reply({ kind: 'failed', id, error });
      }
      return;
    case 'close':
      await decoders.get(id)?.close();
      decoders.delete(id);
      return;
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
