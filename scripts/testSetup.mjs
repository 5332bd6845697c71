import { buildDemoAgent, buildDemoZeq, buildNodePrograms, generateSources } from './bundles.mjs';

/** Tests run the pty host, the cleanup daemon and the demo `zeq` as programs of their own, so their bundles are made anew before them. */
export async function setup() {
  await generateSources();
  await Promise.all([
    buildNodePrograms(['sharedProcess', 'agentCleanupDaemon']),
    buildDemoZeq(),
    buildDemoAgent(),
  ]);
}
