import { randomBytes, randomUUID } from 'node:crypto';
import {
  createWriteStream,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** A file that has arrived but has no key yet. */
export interface ReceivedFile {
  readonly path: string;
  /** In bytes. */
  readonly size: number;
}

export interface StoredFile extends ReceivedFile {
  readonly name: string;
  readonly mimeType: string;
}

/** A key never contains a dot. */
const RECEIVED_SUFFIX = '.received';
const FILE_MODE = 0o600;

/**
 * Stores uploads and exports. Anyone who knows a file's key can read it, so keys must be unguessable.
 *
 * The content is in files beside the database. In the database, a large one would block all other requests while
 * it is written and again with each backup.
 */
export class FileStore {
  private _openFolder: string | undefined;

  constructor(private readonly _database: ServiceDatabase) {}

  /** Creates an empty file and returns the key to upload its content to. */
  reserve(name: string, mimeType: string): string {
    const key = randomBytes(24).toString('base64url');
    this._database.run('INSERT INTO file (key, name, mimeType) VALUES (?, ?, ?)', key, name, mimeType);
    return key;
  }

  /** Writes content to the disk while it arrives. Pass the result to `store` or `discard`. */
  async receive(content: AsyncIterable<Uint8Array>): Promise<ReceivedFile> {
    const path = join(this._folder, randomUUID() + RECEIVED_SUFFIX);
    try {
      await pipeline(content, createWriteStream(path, { mode: FILE_MODE, flush: true }));
      return { path, size: (await stat(path)).size };
    } catch (error) {
      await this.discard(path);
      throw error;
    }
  }

  /** Returns false if the key was not reserved or the file already has content. */
  store(key: string, { path }: ReceivedFile): boolean {
    if (!this._isEmpty(key)) return false;
    renameSync(path, join(this._folder, key));
    return true;
  }

  /** Deletes a received file, unless it has been stored. */
  discard(path: string): Promise<void> {
    return rm(path, { force: true });
  }

  /** Like `store`, for a text that the service has written itself. */
  write(key: string, text: string): boolean {
    if (!this._isEmpty(key)) return false;
    writeFileSync(join(this._folder, key), text, { mode: FILE_MODE, flush: true });
    return true;
  }

  find(key: string): StoredFile | undefined {
    const sql = 'SELECT name, mimeType FROM file WHERE key = ?';
    const file = this._database.first<Pick<StoredFile, 'name' | 'mimeType'>>(sql, key);
    const path = join(this._folder, key);
    // The key is part of the path only if it is one of the store's own.
    const stats = file && statSync(path, { throwIfNoEntry: false });
    return stats && { ...file, path, size: stats.size };
  }

  /** Moves the content of files that are still in the database out of it. */
  emptyDatabase(): void {
    const keys = this._database.all<{ key: string }>('SELECT key FROM file WHERE bytes IS NOT NULL');
    for (const { key } of keys) {
      const sql = 'SELECT bytes FROM file WHERE key = ?';
      const bytes = this._database.first<{ bytes: Uint8Array }>(sql, key)?.bytes ?? '';
      writeFileSync(join(this._folder, key), Buffer.from(bytes), { mode: FILE_MODE, flush: true });
      this._database.run('UPDATE file SET bytes = NULL WHERE key = ?', key);
    }
    if (keys.length > 0) this._database.run('VACUUM');
  }

  close(): void {
    if (this._openFolder && !this._database.folder)
      rmSync(this._openFolder, { recursive: true, force: true });
  }

  private get _folder(): string {
    this._openFolder ??= this._createFolder();
    return this._openFolder;
  }

  private _createFolder(): string {
    if (!this._database.folder) return mkdtempSync(join(tmpdir(), 'velmo-files-'));
    const folder = join(this._database.folder, 'files');
    mkdirSync(folder, { mode: 0o700, recursive: true });
    // The service may have stopped during an upload.
    for (const name of readdirSync(folder)) if (name.endsWith(RECEIVED_SUFFIX)) rmSync(join(folder, name));
    return folder;
  }

  private _isEmpty(key: string): boolean {
    const isReserved = this._database.first('SELECT 1 FROM file WHERE key = ?', key) !== undefined;
    return isReserved && !existsSync(join(this._folder, key));
  }
}
