import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { RequestListener, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { getErrorMessage } from '#common/error';
import { LocalPort, localAddress } from '../gateways/localPort';
import { serveHttp } from '../gateways/serveHttp';
import { buildPackage } from './buildPackage';

/** A download takes a few seconds, so that people can watch and cancel it. */
const pieces = 16;
const pauseMs = 250;

/** Stands in for the maker's download server: it has a package of every version, and its checksum beside it. */
export class PackageHost {
  #address: Promise<string> | undefined;

  constructor(private readonly directory: string) {}

  /** Opens the host at the first call, and gives its address. */
  open(): Promise<string> {
    this.#address ??= LocalPort.open('', serveHttp(this.#answer)).then(
      ({ number }) => `http://${localAddress}:${number}`,
    );
    return this.#address;
  }

  readonly #answer: RequestListener = async (request, response) => {
    const [, file, version, isChecksum] =
      /^\/(varnek-lumio_([\w.+-]+)_amd64\.deb)(\.sha512)?$/.exec(request.url ?? '') ?? [];
    if (!file || !version) {
      response.writeHead(404).end();
      return;
    }
    try {
      const content = await readFile(await buildPackage(this.directory, version));
      if (isChecksum) response.end(`${createHash('sha512').update(content).digest('hex')}  ${file}\n`);
      else await sendSlowly(content, response);
    } catch (error) {
      response.writeHead(500).end(getErrorMessage(error));
    }
  };
}

async function sendSlowly(content: Buffer, response: ServerResponse): Promise<void> {
  response.setHeader('Content-Length', content.length);
  const size = Math.ceil(content.length / pieces);
  for (let start = 0; start < content.length && !response.destroyed; start += size) {
    response.write(content.subarray(start, start + size));
    await sleep(pauseMs);
  }
  response.end();
}
