import type { RequestListener, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { getErrorMessage } from '#common/error';
import { readClientVersion } from '../daemon/versions';
import type { AgentArchive } from './agentArchive';
import type { AgentTroubles } from './agentTrouble';

const archiveName =
  /^\/varnek-v(?<version>\d+\.\d+\.\d+[\w.-]*?)-(?:linux|darwin)-\w+-bin\.tar\.gz(?<digest>\.sha512)?$/;

/** How many pieces a slow download has, one a second. */
const slowPieces = 20;

/** Stands in for the maker's download host: it offers the agent in every version, and the list of releases. */
export function makeDownloadHost(troubles: AgentTroubles): RequestListener {
  const archives = new Map<string, Promise<AgentArchive>>();
  const getArchive = (version: string) => {
    const archive = archives.get(version) ?? packAgent(version);
    archives.set(version, archive);
    return archive;
  };

  const answer = async (url: string, response: ServerResponse) => {
    const { pathname } = new URL(url, 'http://localhost');
    if (pathname === '/varnek') {
      response.end(JSON.stringify([{ version: readClientVersion() }]));
      return;
    }
    const { version, digest: isDigest } = archiveName.exec(pathname)?.groups ?? {};
    if (!version) {
      response.writeHead(404).end();
      return;
    }
    const { content, digest } = await getArchive(version);
    if (isDigest) {
      const shown = troubles.take('wrong-digest') ? digest.replaceAll(/./g, '0') : digest;
      response.end(`${shown}  ${pathname.slice(1).replace('.sha512', '')}\n`);
    } else await send(content, response, troubles);
  };
  return ({ url = '' }, response) => {
    answer(url, response).catch((error) => response.writeHead(500).end(getErrorMessage(error)));
  };
}

/** The application waits for the daemon, and needs none of this before its first download. */
async function packAgent(version: string): Promise<AgentArchive> {
  const { makeAgentArchive } = await import('./agentArchive');
  return await makeAgentArchive(version);
}

async function send(content: Buffer, response: ServerResponse, troubles: AgentTroubles): Promise<void> {
  response.setHeader('Content-Length', content.length);
  switch (troubles.take('cut-download', 'slow-download')) {
    case 'cut-download':
      response.write(content.subarray(0, content.length / 2), () => response.destroy());
      return;
    case 'slow-download': {
      const size = Math.ceil(content.length / slowPieces);
      for (let sent = 0; sent < content.length && !response.destroyed; sent += size) {
        response.write(content.subarray(sent, sent + size));
        await sleep(1000);
      }
      response.end();
      return;
    }
    default:
      response.end(content);
  }
}
