import { randomBytes } from 'node:crypto';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

export interface StoredFile {
  readonly name: string;
  readonly mimeType: string;
  readonly bytes: ArrayBuffer;
}

/** Uploaded files and exports. Whoever knows a key may read the file, so keys can't be guessed. */
export class FileStore {
  constructor(private readonly _database: ServiceDatabase) {}

  /** Answers the key under which the bytes will come. */
  reserve(name: string, mimeType: string): string {
    const key = randomBytes(24).toString('base64url');
    this._database.run('INSERT INTO file (key, name, mimeType) VALUES (?, ?, ?)', key, name, mimeType);
    return key;
  }

  /** False when nobody announced the file, or it came already. */
  write(key: string, bytes: Buffer): boolean {
    return this._database.run('UPDATE file SET bytes = ? WHERE key = ? AND bytes IS NULL', bytes, key) > 0;
  }

  find(key: string): StoredFile | undefined {
    const sql = 'SELECT name, mimeType, bytes FROM file WHERE key = ? AND bytes IS NOT NULL';
    return this._database.first<StoredFile>(sql, key);
  }
}
