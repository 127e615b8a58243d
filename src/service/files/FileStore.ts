import { createHash, randomBytes, randomUUID } from 'node:crypto';
import {
  createReadStream,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { copyFile, rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { logError } from '../../base/logError';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** A file that has arrived but has no key yet. */
export interface ReceivedFile {
  readonly path: string;
  /** In bytes. */
  readonly size: number;
  readonly checksum: string;
}

export interface StoredFile {
  readonly name: string;
  readonly mimeType: string;
  readonly path: string;
  readonly size: number;
}

/** A key never contains a dot. */
const RECEIVED_SUFFIX = '.received';
const COPY_SUFFIX = '.copy';
const FILE_MODE = 0o600;

/**
 * Stores uploads and exports. Anyone who knows a file's key can read it, so keys must be unguessable.
 *
 * The content is in files beside the database. In the database, a large one would block all other requests while
 * it is written and again with each backup. Each file has a copy, which replaces it if it is damaged.
 */
export class FileStore {
  private _openFolder: string | undefined;
  /** The keys of files that were intact when they were first read. */
  private readonly _checked = new Set<string>();

  constructor(private readonly _database: ServiceDatabase) {}

  /** Creates an empty file and returns the key to upload its content to. */
  reserve(name: string, mimeType: string): string {
    const key = randomBytes(24).toString('base64url');
    this._database.run('INSERT INTO file (key, name, mimeType) VALUES (?, ?, ?)', key, name, mimeType);
    return key;
  }

  /** Writes content to the disk while it arrives. Pass the result to `store`, and then its path to `discard`. */
  async receive(content: AsyncIterable<Uint8Array>): Promise<ReceivedFile> {
    const path = join(this._folder, randomUUID() + RECEIVED_SUFFIX);
    const hash = createHash('sha256');
    async function* readIntoHash() {
      for await (const chunk of content) {
        hash.update(chunk);
        yield chunk;
      }
    }
    try {
      // Unlike a stream, this has closed the file when it fails, so that nothing creates it after its removal.
      await writeFile(path, readIntoHash(), { mode: FILE_MODE, flush: true });
      await copyFile(path, path + COPY_SUFFIX);
      return { path, size: (await stat(path)).size, checksum: hash.digest('hex') };
    } catch (error) {
      await this.discard(path);
      throw error;
    }
  }

  /** Returns false if the key was not reserved or the file already has content. */
  store(key: string, { path, checksum }: ReceivedFile): boolean {
    const reserved = 'SELECT key FROM file WHERE key = ? AND checksum IS NULL';
    if (!this._database.first(reserved, key)) return false;
    for (const suffix of ['', COPY_SUFFIX]) renameSync(path + suffix, join(this._folder, key) + suffix);
    // Last, so that the upload can be repeated if the service stops before the files have their names.
    this._database.run('UPDATE file SET checksum = ? WHERE key = ?', checksum, key);
    return true;
  }

  /** Deletes a received file, unless it has been stored. */
  async discard(path: string): Promise<void> {
    for (const suffix of ['', COPY_SUFFIX]) await rm(path + suffix, { force: true });
  }

  /** Stores content that is already in memory. */
  write(key: string, content: string | Uint8Array): boolean {
    const path = join(this._folder, randomUUID() + RECEIVED_SUFFIX);
    for (const suffix of ['', COPY_SUFFIX])
      writeFileSync(path + suffix, content, { mode: FILE_MODE, flush: true });
    const checksum = createHash('sha256').update(content).digest('hex');
    return this.store(key, { path, size: Buffer.byteLength(content), checksum });
  }

  async find(key: string): Promise<StoredFile | undefined> {
    const sql = 'SELECT name, mimeType, checksum FROM file WHERE key = ? AND checksum IS NOT NULL';
    const row = this._database.first<{ name: string; mimeType: string; checksum: string }>(sql, key);
    if (!row) return undefined;
    const { checksum, ...file } = row;
    const path = join(this._folder, key);
    if (!this._checked.has(key)) {
      await repair(path, checksum);
      this._checked.add(key);
    }
    // `repair` has logged that the file and its copy are gone.
    const stats = await stat(path).catch(() => null);
    return stats ? { ...file, path, size: stats.size } : undefined;
  }

  /** Moves the content of files that are still in the database out of it. */
  emptyDatabase(): void {
    const keys = this._database.all<{ key: string }>('SELECT key FROM file WHERE bytes IS NOT NULL');
    for (const { key } of keys) {
      const sql = 'SELECT bytes FROM file WHERE key = ?';
      const bytes = this._database.first<{ bytes: ArrayBuffer }>(sql, key)?.bytes;
      this.write(key, new Uint8Array(bytes ?? new ArrayBuffer(0)));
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
    for (const name of readdirSync(folder)) if (name.includes(RECEIVED_SUFFIX)) rmSync(join(folder, name));
    return folder;
  }
}

/**
 * Replaces a damaged or missing file by its copy. If that is damaged too, the file stays as it is. The log gets the
 * checksum instead of the path, because whoever knows the key in the path can read the file.
 */
async function repair(path: string, checksum: string): Promise<void> {
  if (await isIntact(path, checksum)) return;
  if (await isIntact(path + COPY_SUFFIX, checksum)) await copyFile(path + COPY_SUFFIX, path);
  else logError(new Error('An uploaded file and its copy are damaged'), `SHA-256 ${checksum}`);
}

async function isIntact(path: string, checksum: string): Promise<boolean> {
  const hash = createHash('sha256');
  try {
    await pipeline(createReadStream(path), hash);
  } catch {
    return false;
  }
  return hash.digest('hex') === checksum;
}
