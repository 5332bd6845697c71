import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

export default defineConfig({
  plugins: [react()],
  resolve: { tsconfigPaths: true },
  build: { outDir: '../../build/ui', emptyOutDir: true, chunkSizeWarningLimit: 2000, target: 'chrome130' },
});
