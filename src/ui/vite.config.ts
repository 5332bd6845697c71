import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';

/** Fetches the scripts that the page's first one imports while it is running together with that one. */
const preloadNextScripts: Plugin = {
  name: 'preload-next-scripts',
  transformIndexHtml: {
    order: 'post',
    handler: (_html, { bundle = {} }) =>
      Object.values(bundle)
        .filter((file) => file.type === 'chunk' && ['boot', 'clients'].includes(file.name))
        .map(({ fileName }) => ({
          tag: 'link',
          attrs: { rel: 'modulepreload', href: `/${fileName}`, crossorigin: '' },
        })),
  },
};

export default defineConfig({
  plugins: [react(), preloadNextScripts],
  resolve: { tsconfigPaths: true },
  build: { outDir: '../../build/ui', emptyOutDir: true, chunkSizeWarningLimit: 2000, target: 'chrome130' },
});
