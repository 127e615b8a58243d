import { createCipheriv, createDecipheriv, pbkdf2Sync, randomBytes } from 'node:crypto';

const IV_LENGTH = 16;

function deriveKey(key: string, iv: Buffer): Buffer {
  // The salt is the IV decoded as text, for compatibility with files written by earlier versions.
  return pbkdf2Sync(key, iv.toString(), 10_000, 32, 'sha512');
}

/** The file format is the initialization vector (IV), a colon, and the ciphertext. */
export function encryptStoreFile(text: string, key: string): Buffer {
  const iv = randomBytes(IV_LENGTH);
  const cipher = createCipheriv('aes-256-cbc', deriveKey(key, iv), iv);
  return Buffer.concat([iv, Buffer.from(':'), cipher.update(text, 'utf8'), cipher.final()]);
}

export function decryptStoreFile(bytes: Buffer, key: string): string {
  const iv = bytes.subarray(0, IV_LENGTH);
  const decipher = createDecipheriv('aes-256-cbc', deriveKey(key, iv), iv);
  return Buffer.concat([decipher.update(bytes.subarray(IV_LENGTH + 1)), decipher.final()]).toString('utf8');
}
