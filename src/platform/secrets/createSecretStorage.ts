import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import type { SecretStorage } from '../DesktopShell';

const IV_LENGTH = 12;
const TAG_LENGTH = 16;

export interface SecretKeySources {
  /** The key that the system keeps for this user; throws where it keeps none. */
  readSystemKey: () => string;
  /** Serves where the system keeps no key. */
  secretKey?: string | undefined;
}

function findKey({ readSystemKey, secretKey }: SecretKeySources): string | undefined {
  try {
    return readSystemKey();
  } catch {
    return secretKey;
  }
}

/** AES-256-GCM under a key that is neither in the program nor in a file of it. Without one, only this process can read the secrets. */
export function createSecretStorage(sources: SecretKeySources): SecretStorage {
  let found: { key: Buffer; isPersistent: boolean } | undefined;
  // Asked for on first use: the system's key store takes its time, and may want the user's password.
  const getKey = () => {
    if (!found) {
      const text = findKey(sources);
      const key = text ? createHash('sha256').update(text).digest() : randomBytes(32);
      found = { key, isPersistent: Boolean(text) };
    }
    return found;
  };
  return {
    get isPersistent() {
      return getKey().isPersistent;
    },
    encrypt(text) {
      const iv = randomBytes(IV_LENGTH);
      const cipher = createCipheriv('aes-256-gcm', getKey().key, iv);
      const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
      return Buffer.concat([iv, cipher.getAuthTag(), encrypted]).toString('base64');
    },
    decrypt(text) {
      const bytes = Buffer.from(text, 'base64');
      const tag = bytes.subarray(IV_LENGTH, IV_LENGTH + TAG_LENGTH);
      if (tag.length < TAG_LENGTH) return undefined;
      const decipher = createDecipheriv('aes-256-gcm', getKey().key, bytes.subarray(0, IV_LENGTH));
      decipher.setAuthTag(tag);
      const decrypted = decipher.update(bytes.subarray(IV_LENGTH + TAG_LENGTH));
      try {
        return Buffer.concat([decrypted, decipher.final()]).toString('utf8');
      } catch {
        // Written with another key, or damaged.
        return undefined;
      }
    },
  };
}
