import { spawn } from 'node:child_process';
import { findChromium } from './findChromium.js';
import { prepare } from './prepare.js';

await prepare();
const { createServer } = await import('vite');
const server = await createServer({
  configFile: 'config/vite.pages.ts',
  logLevel: 'warn',
  server: { host: 'localhost', port: 5173 },
});
await server.listen();
const address = new URL('/renderer/kit.html', server.resolvedUrls.local[0]).href;

const hasDisplay = process.platform !== 'linux' || process.env.DISPLAY || process.env.WAYLAND_DISPLAY;
if (hasDisplay) {
  spawn(findChromium(), [`--app=${address}`], { stdio: 'ignore', detached: true }).unref();
}
console.log(`The component gallery is at ${address} (press Ctrl+C to stop)`);
