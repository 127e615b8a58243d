import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { prepare } from './prepare.js';
import { onQuitSignal, stopChild } from './processes.js';

const root = join(import.meta.dirname, '..');
await prepare();
const { createServer } = await import('vite');
// Node 20 can't import TypeScript. Vite stays open, because the service loads some modules at first use.
const { runner } = (
  await createServer({
    configFile: false,
    root,
    appType: 'custom',
    server: { middlewareMode: true, hmr: false, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
  })
).environments.ssr;
const { TestAccount } = await runner.import('/test/app/TestAccount.ts');
const { formatMail } = await runner.import('/src/service/mail/formatMail.ts');

const folder = mkdtempSync(join(tmpdir(), 'velmo-demo-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
let application;
// This script hosts the service, so it exits only after the application has.
onQuitSignal(() => (application ? stopChild(application) : process.exit(1)));

const account = await TestAccount.create({
  seed: 'demo',
  lastView: 'myday',
  onMail: (mail) => console.log(formatMail(mail)),
});
const secretKey = randomBytes(32).toString('hex');
// How a list is grouped is stored on the device, so the service's seed can't set it.
const groupedByTime = account.device
  .all('category')
  .map(({ id }) => [`velmo.user-session-storage:task.groups-filter:category:${id}`, '0']);
await account.signIn(folder, secretKey, Object.fromEntries(groupedByTime));
console.log('This is a temporary account. Whatever you add to it is deleted when Velmo quits.');
application = spawn(process.execPath, [join(root, 'scripts/start.js')], {
  stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
  env: {
    ...process.env,
    VELMO_DATA_DIR: folder,
    VELMO_SERVICE_URL: account.service.origin,
    VELMO_SECRET_KEY: secretKey,
  },
});
const [code] = await once(application, 'exit');
process.exit(code ?? 0);
