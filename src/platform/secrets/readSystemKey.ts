import { randomBytes } from 'node:crypto';
import { createRequire } from 'node:module';

const require = createRequire(import.meta.url);

/**
 * Returns the user's key from the system keychain, creating it on first use. Throws if there is no keychain.
 */
export function readSystemKey(): string {
  // Loaded lazily because most launches don't need the keychain before the first window opens.
  const { Entry } = require('@napi-rs/keyring') as typeof import('@napi-rs/keyring');
  // On Linux, require the Secret Service, because the kernel keyring loses its keys on reboot.
  const entry = new Entry('Velmo', 'secret key', { linux: { store: 'secret-service' } });
  const known = entry.getPassword();
  if (known) return known;
  const key = randomBytes(32).toString('base64');
  entry.setPassword(key);
  return key;
}
