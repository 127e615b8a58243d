import {
  closeSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { dirname } from 'node:path';
import type { SecretStorage } from '../../platform/DesktopShell';
import { decryptStoreFile, encryptStoreFile } from './storeFileCipher';

type ChangeListener = (value: unknown, oldValue: unknown) => void;

interface SmallStoreOptions {
  /** If set, the whole file is encrypted with this key. */
  encryptionKey?: string | undefined;
  /** The values of these keys are encrypted individually. */
  secretKeys?: ReadonlySet<string>;
  secrets?: SecretStorage;
  onProblem?: (text: string, error: unknown) => void;
  /** Called after each attempt to write the file. */
  onSaved?: (isSaved: boolean) => void;
}

/** The delay before a failed write is retried, in milliseconds. */
const RETRY_WAIT = 5000;

/** A small key-value store in one file, which is read once and rewritten completely after changes. */
export class SmallStore {
  /** Renames a corrupt file and starts empty. Throws for any other read error. */
  static open(path: string, options: SmallStoreOptions = {}): SmallStore {
    const store = new SmallStore(path, options);
    store._read();
    return store;
  }

  private readonly _entries = new Map<string, unknown>();
  /** True after a failed write has been reported, until one succeeds. */
  private _isFailing = false;
  private readonly _listeners = new Map<string, Set<ChangeListener>>();
  private _hasUnsavedChanges = false;
  private _isWriteScheduled = false;
  /** Set while a retry of a failed write is scheduled. */
  private _retry: NodeJS.Timeout | undefined;

  constructor(
    private readonly _path: string,
    private readonly _options: SmallStoreOptions,
  ) {}

  get size(): number {
    return this._entries.size;
  }

  get(key: string): unknown {
    const value = this._entries.get(key);
    return this._isSecret(key) && typeof value === 'string' ? this._options.secrets?.decrypt(value) : value;
  }

  has(key: string): boolean {
    return this._entries.has(key);
  }

  set(key: string, value: unknown): void {
    this._change(key, value, () => {
      const { secrets } = this._options;
      const isEncrypted = secrets && this._isSecret(key) && typeof value === 'string';
      this._entries.set(key, isEncrypted ? secrets.encrypt(value) : value);
    });
  }

  delete(key: string): void {
    if (this._entries.has(key)) this._change(key, undefined, () => this._entries.delete(key));
  }

  keys(): IterableIterator<string> {
    return this._entries.keys();
  }

  *entries(): Generator<[string, unknown]> {
    for (const key of this._entries.keys()) yield [key, this.get(key)];
  }

  clear(): void {
    for (const key of [...this._entries.keys()]) this.delete(key);
  }

  onChange(key: string, listener: ChangeListener): () => void {
    const listeners = this._listeners.get(key) ?? new Set();
    this._listeners.set(key, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  /** Writes pending changes immediately instead of at the end of the current event-loop turn. */
  flush(): void {
    if (!this._hasUnsavedChanges) return;
    clearTimeout(this._retry);
    this._retry = undefined;
    try {
      this._writeFile();
    } catch (error) {
      this._retry = setTimeout(() => this._tryToFlush(), RETRY_WAIT).unref();
      this._options.onSaved?.(false);
      throw error;
    }
    this._hasUnsavedChanges = false;
    this._isFailing = false;
    this._options.onSaved?.(true);
  }

  private _writeFile(): void {
    const text = JSON.stringify([...this._entries]);
    const { encryptionKey } = this._options;
    // Write to a temporary file and rename it, so that a crash during the write cannot corrupt the store.
    const temporary = `${this._path}.new`;
    try {
      const file = openSync(temporary, 'w', 0o600);
      try {
        writeFileSync(file, encryptionKey ? encryptStoreFile(text, encryptionKey) : Buffer.from(text));
        fsyncSync(file);
      } finally {
        closeSync(file);
      }
      renameSync(temporary, this._path);
    } catch (error) {
      // On a full disk, the incomplete file would take the space that other files need.
      rmSync(temporary, { force: true });
      throw error;
    }
  }

  private _tryToFlush(): void {
    try {
      this.flush();
    } catch (error) {
      // The entries are still in memory, so the retry, the next change or the flush on quit writes them.
      if (!this._isFailing) {
        const { message } = error as Error;
        this._options.onProblem?.(`The settings could not be written to ${this._path}`, message);
      }
      this._isFailing = true;
    }
  }

  private _isSecret(key: string): boolean {
    return this._options.secretKeys?.has(key) ?? false;
  }

  private _change(key: string, value: unknown, write: () => void): void {
    const oldValue = this.get(key);
    if (this._entries.has(key) && Object.is(oldValue, value)) return;
    write();
    this._scheduleWrite();
    for (const listener of this._listeners.get(key) ?? []) listener(value, oldValue);
  }

  private _scheduleWrite(): void {
    this._hasUnsavedChanges = true;
    if (this._isWriteScheduled) return;
    this._isWriteScheduled = true;
    setImmediate(() => {
      this._isWriteScheduled = false;
      this._tryToFlush();
    });
  }

  private _read(): void {
    mkdirSync(dirname(this._path), { recursive: true });
    let bytes: Buffer;
    try {
      bytes = readFileSync(this._path);
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return;
      throw error;
    }
    try {
      const { encryptionKey } = this._options;
      const text = encryptionKey ? decryptStoreFile(bytes, encryptionKey) : bytes.toString();
      for (const [key, value] of readEntries(text)) this._entries.set(key, value);
    } catch (error) {
      // A wrong key is more likely than corruption, so leave an encrypted file alone.
      if (this._options.encryptionKey) throw error;
      const backup = `${this._path}.damaged-${Date.now()}`;
      renameSync(this._path, backup);
      this._options.onProblem?.(`The settings file is corrupt and was renamed to ${backup}`, error);
    }
  }
}

/** Entries are stored as an array to preserve their order. Earlier versions stored an object. */
function readEntries(text: string): [string, unknown][] {
  const content: unknown = JSON.parse(text);
  const entries = Array.isArray(content) ? content : Object.entries(content as object);
  if (!entries.every((entry) => Array.isArray(entry) && typeof entry[0] === 'string')) {
    throw new Error('SmallStore: the file does not contain key-value entries');
  }
  return entries as [string, unknown][];
}
