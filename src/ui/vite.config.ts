import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';

/** The scripts that the page's first one imports while it is running are fetched together with that one. */
const preloadNextScripts: Plugin = {
  name: 'preload-next-scripts',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { chunk, bundle = {} }) {
      const files = new Set(chunk?.dynamicImports);
      for (const name of files) {
        const file = bundle[name];
        // Its own imports join the set, and their turn comes as well.
        if (file?.type === 'chunk') for (const imported of file.imports) files.add(imported);
      }
      return [...files]
        .filter((name) => !chunk?.imports.includes(name))
        .map((name) => ({
          tag: 'link',
          attrs: { rel: 'modulepreload', href: `/${name}`, crossorigin: true },
          injectTo: 'head',
        }));
    },
  },
};

export default defineConfig({
  plugins: [react(), preloadNextScripts],
  resolve: { tsconfigPaths: true },
  build: {
    outDir: '../../build/ui',
    emptyOutDir: true,
    chunkSizeWarningLimit: 2000,
    target: 'chrome130',
    // A store logs under the name of its class.
    rolldownOptions: { output: { minify: { mangle: { keepNames: { class: true, function: false } } } } },
  },
});
