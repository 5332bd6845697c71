// Opens the gallery of the design system in the browser and follows every change of its files.
import { createServer } from 'vite';
import { main, projectDir, say } from './steps.mjs';

await main(async () => {
  const server = await createServer({
    configFile: `${projectDir}/design/gallery/vite.config.ts`,
    root: `${projectDir}/design/gallery`,
  });
  await server.listen();
  say(`The gallery is at ${server.resolvedUrls.local[0]}, Ctrl+C ends it.`);
  server.openBrowser();
});
