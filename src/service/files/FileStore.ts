import { randomBytes } from 'node:crypto';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

export interface StoredFile {
  readonly name: string;
  readonly mimeType: string;
  readonly bytes: ArrayBuffer;
}

/** Stores uploads and exports. Anyone who knows a file's key can read it, so keys must be unguessable. */
export class FileStore {
  constructor(private readonly _database: ServiceDatabase) {}

  /** Creates an empty file and returns the key to upload its content to. */
  reserve(name: string, mimeType: string): string {
    const key = randomBytes(24).toString('base64url');
    this._database.run('INSERT INTO file (key, name, mimeType) VALUES (?, ?, ?)', key, name, mimeType);
    return key;
  }

  /** Returns false if the key was not reserved or the file already has content. */
  write(key: string, bytes: Buffer): boolean {
    return this._database.run('UPDATE file SET bytes = ? WHERE key = ? AND bytes IS NULL', bytes, key) > 0;
  }

  find(key: string): StoredFile | undefined {
    const sql = 'SELECT name, mimeType, bytes FROM file WHERE key = ? AND bytes IS NOT NULL';
    return this._database.first<StoredFile>(sql, key);
  }
}
