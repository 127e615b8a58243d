import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const ALGORITHM = 'aes-256-gcm';
const KEY_LENGTH = 32;
const NONCE_LENGTH = 12;
const TAG_LENGTH = 16;

/**
 * Encrypts passwords and tokens of other services, so that neither the database nor its backups reveal them.
 * The key is in a file of its own.
 */
export class SecretBox {
  private _key: Buffer | null = null;

  /** Without a folder, the key is kept only in memory. */
  constructor(private readonly _folder: string | undefined) {}

  encrypt(secrets: object): string {
    const nonce = randomBytes(NONCE_LENGTH);
    const cipher = createCipheriv(ALGORITHM, this._getKey(), nonce);
    const encrypted = [cipher.update(JSON.stringify(secrets), 'utf8'), cipher.final()];
    return Buffer.concat([nonce, cipher.getAuthTag(), ...encrypted]).toString('base64url');
  }

  /** Returns null if the key has been lost. */
  decrypt<Secrets extends object>(text: string): Secrets | null {
    const bytes = Buffer.from(text, 'base64url');
    const contentStart = NONCE_LENGTH + TAG_LENGTH;
    const key = this._getKey();
    try {
      const decipher = createDecipheriv(ALGORITHM, key, bytes.subarray(0, NONCE_LENGTH));
      decipher.setAuthTag(bytes.subarray(NONCE_LENGTH, contentStart));
      return JSON.parse(
        decipher.update(bytes.subarray(contentStart), undefined, 'utf8') + decipher.final('utf8'),
      );
    } catch {
      return null;
    }
  }

  /** The file is created when the first secret is stored. */
  private _getKey(): Buffer {
    this._key ??= this._readKey() ?? this._createKey();
    return this._key;
  }

  private _readKey(): Buffer | null {
    if (this._folder === undefined) return null;
    try {
      const key = readFileSync(getPath(this._folder));
      return key.length === KEY_LENGTH ? key : null;
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return null;
      throw error;
    }
  }

  private _createKey(): Buffer {
    const key = randomBytes(KEY_LENGTH);
    if (this._folder !== undefined) writeFileSync(getPath(this._folder), key, { mode: 0o600 });
    return key;
  }
}

function getPath(folder: string): string {
  return join(folder, 'service.key');
}
