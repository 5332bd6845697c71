import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ['{common,design,shared,src,demo,scripts}/**/*.test.ts'],
  },
});
