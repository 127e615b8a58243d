/*
 * Encrypts texts with AES-256-GCM under one key that both methods share. The encrypting side packs
 * IV, tag and ciphertext into one base64 string, and the decrypting side cuts it at the same
 * offsets, so both must change together.
 */
import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import type { SecretStorage } from '../DesktopShell';

const IV_LENGTH = 12;
const TAG_LENGTH = 16;

/** Without a key the secrets can be read only by this process. */
export function createSecretStorage(secretKey?: string): SecretStorage {
  const key = secretKey ? createHash('sha256').update(secretKey).digest() : randomBytes(32);
  return {
    isPersistent: secretKey !== undefined,
    encrypt(text) {
      // GCM loses its protection if an IV repeats under the same key, so each text gets a new one.
      const iv = randomBytes(IV_LENGTH);
      const cipher = createCipheriv('aes-256-gcm', key, iv);
      const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
      return Buffer.concat([iv, cipher.getAuthTag(), encrypted]).toString('base64');
    },
    decrypt(text) {
      const bytes = Buffer.from(text, 'base64');
      try {
        const decipher = createDecipheriv('aes-256-gcm', key, bytes.subarray(0, IV_LENGTH));
        decipher.setAuthTag(bytes.subarray(IV_LENGTH, IV_LENGTH + TAG_LENGTH));
        return (
          decipher.update(bytes.subarray(IV_LENGTH + TAG_LENGTH), undefined, 'utf8') + decipher.final('utf8')
        );
      } catch {
        // A wrong key or an altered text makes `final` throw.
        return undefined;
      }
    },
  };
}
