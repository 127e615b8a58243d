import { join } from 'node:path';
import { build } from 'vite';

const folder = join(import.meta.dirname, '../config');
// With NODE_ENV=test Vite would bundle React's slow development build.
process.env.NODE_ENV = 'production';
const results = await Promise.allSettled(
  ['vite.pages.ts', 'vite.bridge.ts', 'vite.node.ts'].map((name) =>
    build({ configFile: join(folder, name), logLevel: 'warn' }),
  ),
);
for (const { reason } of results) {
  if (!reason) continue;
  const isFull = reason.code === 'ENOSPC' || /ENOSPC|No space left/i.test(reason.message);
  console.error(isFull ? 'The disk is full. Free up some space and try again.' : reason.message);
  process.exitCode = 1;
  if (isFull) break;
}
