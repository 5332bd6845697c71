import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    globalSetup: 'scripts/testSetup.mjs',
    include: ['{common,design,shared,src,demo,scripts}/**/*.test.{ts,tsx}'],
  },
});
