import { join } from 'node:path';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  root: join(import.meta.dirname, '..'),
  test: {
    include: ['test/wine/*.wine.ts'],
    testTimeout: 120_000,
    // The first run sets Wine up.
    hookTimeout: 300_000,
    expect: { poll: { timeout: 30_000 } },
  },
});
