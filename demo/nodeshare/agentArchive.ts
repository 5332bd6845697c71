import { createHash } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { buffer } from 'node:stream/consumers';
import { createGzip } from 'node:zlib';
import { pack } from 'tar-stream';

export type AgentArchive = { content: Buffer; digest: string };

/** Packs the agent for any computer: it is a script that Node.js runs. */
export async function makeAgentArchive(version: string): Promise<AgentArchive> {
  const script = await readFile(new URL('./agent.js', import.meta.url), 'utf8');
  const files = pack();
  files.entry(
    { name: 'varnek/README', mode: 0o644 },
    'This agent is made up. It shares a computer with demo clusters.\n',
  );
  files.entry(
    { name: 'varnek/varnek', mode: 0o755 },
    `#!/usr/bin/env node\nvar AGENT_VERSION = ${JSON.stringify(version)};\n${script}`,
  );
  files.finalize();
  const content = await buffer(files.pipe(createGzip()));
  return { content, digest: createHash('sha512').update(content).digest('hex') };
}
