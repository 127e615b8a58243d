import { randomBytes } from 'node:crypto';
import { createRequire } from 'node:module';

const require = createRequire(import.meta.url);

/** The key that the system's key store holds for this user, made on first use. Throws where there is no such store. */
export function readSystemKey(): string {
  // Loaded here because few starts need it before the first window is there.
  const { Entry } = require('@napi-rs/keyring') as typeof import('@napi-rs/keyring');
  // The kernel's own store would forget the key when the machine goes off.
  const entry = new Entry('Velmo', 'secret key', { linux: { store: 'secret-service' } });
  const known = entry.getPassword();
  if (known) return known;
  const key = randomBytes(32).toString('base64');
  entry.setPassword(key);
  return key;
}
