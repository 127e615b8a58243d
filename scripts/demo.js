import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { prepare } from './prepare.js';

const root = join(import.meta.dirname, '..');
process.chdir(root);
prepare();
const { runnerImport } = await import('vite');

/** Node runs no TypeScript itself. */
async function load(path) {
  const { module } = await runnerImport(join(root, 'src', path));
  return module;
}

const folder = mkdtempSync(join(tmpdir(), 'velmo-demo-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
let application;
// The application ends first, and this program with it.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => application?.kill(signal));

const { startService } = await load('service/startService.ts');
const service = await startService({
  hasTestControls: true,
  onMail: ({ to, subject, text }) => console.log(`\nMail to ${to}: ${subject}\n${text}\n`),
});

/** Leaves the session where the application looks for the last one. */
async function signIn(secretKey) {
  const [{ SmallStore }, { ENCRYPTED_STORE_KEYS }, { createSecretStorage }, { readSystemKey }] =
    await Promise.all(
      [
        'main/storage/SmallStore.ts',
        'main/storage/storeKeys.ts',
        'platform/secrets/createSecretStorage.ts',
        'platform/secrets/readSystemKey.ts',
      ].map(load),
    );
  const answer = await fetch(`${service.origin}/__test/session`, {
    method: 'POST',
    body: JSON.stringify({ email: 'nora@example.com', seed: 'demo' }),
  });
  const store = SmallStore.open(join(folder, 'velmo-small-store-new'), {
    secrets: createSecretStorage({ readSystemKey, secretKey }),
    secretKeys: ENCRYPTED_STORE_KEYS,
  });
  store.set('auth', (await answer.json()).auth_token);
  store.flush();
}

const secretKey = randomBytes(32).toString('hex');
await signIn(secretKey);
application = spawn(process.execPath, [join(root, 'scripts/start.js')], {
  stdio: 'inherit',
  env: {
    ...process.env,
    VELMO_DATA_DIR: folder,
    VELMO_SERVICE_URL: service.origin,
    VELMO_SECRET_KEY: secretKey,
  },
});
const [code] = await once(application, 'exit');
process.exit(code ?? 0);
