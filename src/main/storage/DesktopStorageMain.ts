/*
 * Gives the main process and the pages access to one `SmallStore`, with different rights. The
 * public methods serve the main process and reach every key. Messages from pages go through the
 * private methods, which treat their arguments as unknown, hide the keys in `BLACK_LIST_IPC_KEYS`
 * and accept only strings for writing. `create()` connects the messages, and `destroy()` runs the
 * cleanups collected there.
 */
import { randomUUID } from 'node:crypto';
import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import { UNSENT_USER_VALUES_PREFIX } from '../../model/config/storageKeys';
import { DesktopStorageConfig } from '../../model/ipc/DesktopStorageConfig';
import type { ShellMessages } from '../../platform/DesktopShell';
import type { SmallStore } from './SmallStore';
import { AUTH_CLIENT_ID_LS_KEY, BLACK_LIST_IPC_KEYS, ENCRYPTED_STORE_KEYS } from './storeKeys';

/**
 * Turns undefined into null, so an absent key and an index out of range both read as null without
 * an error.
 */
const returnValue = (value: unknown) => ({ error: null, value: value ?? null });
const returnError = (error: string) => ({ error, value: null });

/**
 * Takes any value, because keys come from pages and their declared types prove nothing at run
 * time.
 */
const isVisible = (key: unknown): key is string => typeof key === 'string' && !BLACK_LIST_IPC_KEYS.has(key);

/** The main process's interface to the settings store. Also handles the pages' storage messages. */
export class DesktopStorageMain {
  /**
   * Use this instead of the constructor, which connects no messages and registers no final flush.
   */
  static create({ store, messages }: { store: SmallStore; messages: ShellMessages }): DesktopStorageMain {
    const storage = new DesktopStorageMain(store);
    const { _cleanup } = storage;
    _cleanup.add(() => store.flush());
    _cleanup.add(messages.onRead(DesktopStorageConfig.GET, (_, key) => returnValue(storage._read(key))));
    // Answers with the bare map, without the `error` and `value` wrapper that the other reads of
    // content use.
    _cleanup.add(messages.onRead(DesktopStorageConfig.GET_ALL, () => storage._readAll()));
    _cleanup.add(messages.onSend(DesktopStorageConfig.SET, (_, key, value) => storage._write(key, value)));
    _cleanup.add(messages.onSend(DesktopStorageConfig.DELETE, (_, key) => storage._delete(key)));
    _cleanup.add(messages.onRequest(DesktopStorageConfig.GET_ASYNC, (_, key) => storage._read(key) ?? null));
    _cleanup.add(
      messages.onRequest(DesktopStorageConfig.SET_ASYNC, (_, key, value) => storage._write(key, value)),
    );
    _cleanup.add(messages.onRead(DesktopStorageConfig.SIZE, () => storage._visibleKeys().length));
    _cleanup.add(messages.onRead(DesktopStorageConfig.KEY_INDEX, (_, index) => storage._keyAt(index)));
    return storage;
  }

  private readonly _cleanup = new Cleanup();

  constructor(private readonly _store: SmallStore) {}

  /** Generates the ID on first use and stores it permanently. */
  getClientId(): string {
    // A stored value that isn't a string also reads as null here, so it would be replaced by a new
    // ID.
    const known = this.getItem(AUTH_CLIENT_ID_LS_KEY);
    if (known !== null) return known;
    const id = randomUUID();
    this.setItem(AUTH_CLIENT_ID_LS_KEY, id);
    return id;
  }

  /**
   * Returns null both for an absent key and for a value of another type, whereas pages receive
   * values of any type through `_read`.
   */
  getItem(key: string): string | null {
    const value = this._store.get(key);
    return typeof value === 'string' ? value : null;
  }

  /**
   * Unlike `_write`, this checks neither key nor type. A value that isn't a string is stored, but
   * `getItem` won't return it.
   */
  setItem(key: string, value: unknown): void {
    this._store.set(key, value);
  }

  get length(): number {
    return this._store.size;
  }

  removeItem(key: string): void {
    this._store.delete(key);
  }

  /** Deletes what the pages have stored for a user's next session. */
  removeUnsentValues(userId: string): void {
    // The colon at the end keeps users apart whose IDs start alike: the prefix for user 1 doesn't
    // match the keys of user 12.
    const prefix = `${UNSENT_USER_VALUES_PREFIX}${userId}:`;
    // The keys are copied into an array first, so that deleting can't disturb the iteration.
    for (const key of [...this._store.keys()]) if (key.startsWith(prefix)) this._store.delete(key);
  }

  clear(): never {
    throw new Error(
      "DesktopStorageMain#clear(): This operation shouldn't be called, since " +
        'it will remove application prefences that are needed. Such as hotkeys',
    );
  }

  /** The index counts all keys, including those hidden from pages. */
  key(index: number): string | null {
    return [...this._store.keys()][index] ?? null;
  }

  /**
   * Values that aren't strings arrive as null, so a null doesn't prove that the key was deleted.
   */
  onChange(key: string, callback: (value: string | null, oldValue: string | null) => void): () => void {
    const text = (value: unknown) => (typeof value === 'string' ? value : null);
    return this._store.onChange(key, (value, oldValue) => callback(text(value), text(oldValue)));
  }

  /** Writes pending changes to the file at once. Returns false if that fails. */
  saveNow(): boolean {
    try {
      this._store.flush();
      return true;
    } catch (error) {
      logError(error, 'DesktopStorageMain#saveNow()');
      return false;
    }
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _visibleKeys(): string[] {
    return [...this._store.keys()].filter(isVisible);
  }

  /**
   * A hidden key looks to a page just like one that doesn't exist.
   */
  private _read(key: unknown): unknown {
    return isVisible(key) ? this._store.get(key) : undefined;
  }

  /** Leaves out the encrypted values, which a page gets only by asking for their keys. */
  private _readAll(): Map<string, unknown> {
    // `_read` doesn't apply this filter, so a page can still request an encrypted value by its
    // key, provided that the key is visible.
    const keys = this._visibleKeys().filter((key) => !ENCRYPTED_STORE_KEYS.has(key));
    return new Map(keys.map((key) => [key, this._store.get(key)]));
  }

  private _write(key: unknown, value: unknown): void {
    if (typeof key !== 'string' || typeof value !== 'string') {
      // Logs only the types, because the key or value itself could be private. A write to a hidden
      // key is dropped without a log entry, and the page isn't told.
      logError(
        `DesktopStorageMain#_handleIpcSetSync(): Some type is invalid - key: "${typeof key}", value: "${typeof value}"`,
      );
    } else if (isVisible(key)) {
      this._store.set(key, value);
    }
  }

  private _delete(key: unknown): void {
    if (typeof key !== 'string') {
      logError(`DesktopStorageMain#_handleIpcDeleteSync(): key is typeof "${typeof key}" instead of string`);
    } else if (isVisible(key)) {
      this._store.delete(key);
    }
  }

  /**
   * Counts only visible keys, to agree with the size that pages are given. If the first of two
   * keys is hidden, index 0 yields the second one here, but the hidden one in `key()`.
   */
  private _keyAt(index: unknown): { error: string | null; value: unknown } {
    return typeof index === 'number'
      ? returnValue(this._visibleKeys()[index])
      : returnError(`DesktopStorageMain#_handleIpcKeyIndexSync(): index should number, is "${typeof index}"`);
  }
}
