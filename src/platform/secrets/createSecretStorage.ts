import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import type { SecretStorage } from '../DesktopShell';

const IV_LENGTH = 12;
const TAG_LENGTH = 16;

export interface SecretKeySources {
  /** Returns the user's key from the system keychain. Throws if there is no keychain. */
  readSystemKey: () => string;
  /** The fallback key for systems without a keychain. */
  secretKey?: string | undefined;
}

function findKey({ readSystemKey, secretKey }: SecretKeySources): string | undefined {
  try {
    return readSystemKey();
  } catch {
    return secretKey;
  }
}

/**
 * Encrypts secrets with AES-256-GCM. The key is never stored in the program or its files. If no key is
 * available, a random one is used, so only this process can decrypt the secrets.
 */
export function createSecretStorage(sources: SecretKeySources): SecretStorage {
  let found: { key: Buffer; isPersistent: boolean } | undefined;
  // The key is loaded on first use, because the keychain is slow and may prompt for the user's password.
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
        // The data is corrupt or was encrypted with a different key.
        return undefined;
      }
    },
  };
}
