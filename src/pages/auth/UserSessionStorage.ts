import { getValueWithLazyDefault } from '../../base/getValueWithDefault';
import { parseJson } from '../../base/parseJson';
import type { DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import type { DesktopStorageRenderer } from '../../bridge/DesktopStorageRenderer';
import { idleCallbackThrottle } from '../kit/utils/idleCallbackThrottle';
import type { KeyUpdateEvent, UserSessionValues } from './UserSessionStorageContext';
import {
  getUnsentKeyNameInStorage,
  getUserSessionStorageKeyFromKeyName,
  getUserSessionStorageKeyNameInStorage,
  isUserSessionStorageKeyName,
  listUnsentKeys,
  USER_SESSION_STORAGE_VERSION,
  USER_SESSION_STORAGE_VERSION_KEY,
} from './userSessionStorageKeys';

interface Options {
  auth: Pick<DesktopAuthPrerender, 'getUserDetails' | 'subscribe'>;
  storage: Pick<DesktopStorageRenderer, 'getItem' | 'key' | 'length' | 'readAll' | 'removeItem' | 'setItem'>;
}

type KeyUpdateHandler = (event: KeyUpdateEvent) => void;

/**
 * Stores the signed-in user's view preferences on this computer, until the user changes. What the user has typed and
 * not sent stays for their next session.
 */
export class UserSessionStorage implements UserSessionValues {
  private _userId: string | undefined;
  /** Missing keys are cached too, because every read blocks the page until the main process responds. */
  private readonly _cache = new Map<string, string | null>();
  /** Whether the cache has all values, so that a missing key has none. */
  private _isPreloaded = false;
  private readonly _changedKeys = new Set<string>();
  private readonly _handlers = new Set<KeyUpdateHandler>();
  private readonly _notifySoon = idleCallbackThrottle(() => this._notifyChanged());

  constructor(private readonly _options: Options) {
    const { auth, storage } = _options;
    this._userId = this._readUserId();
    // The instance lives as long as the page, so these subscriptions are never removed.
    auth.subscribe('loggedOut', () => this._handleUserChange());
    auth.subscribe('loggedIn', () => this._handleUserChange());
    if (!storage.getItem(USER_SESSION_STORAGE_VERSION_KEY)) {
      storage.setItem(USER_SESSION_STORAGE_VERSION_KEY, USER_SESSION_STORAGE_VERSION);
    }
  }

  getNumber(key: string, defaultValue = 0): number {
    const value = this._read(key);
    return typeof value === 'number' ? value : defaultValue;
  }

  getString(key: string, defaultValue = ''): string {
    const value = this._read(key);
    return typeof value === 'string' ? value : defaultValue;
  }

  getBoolean(key: string, defaultValue = false): boolean {
    return this.getNumber(key, Number(defaultValue)) !== 0;
  }

  setNumber(key: string, value: number): void {
    this._write(key, value);
  }

  setString(key: string, value: string): void {
    this._write(key, value);
  }

  setBoolean(key: string, value: boolean): void {
    this._write(key, Number(value));
  }

  preload(): void {
    if (this._isPreloaded) return;
    const stored = this._options.storage.readAll();
    for (const [key, name] of listUnsentKeys(this._userId)) {
      const text = stored.get(name);
      if (text !== undefined && !this._cache.has(key)) this._cache.set(key, text);
    }
    for (const [name, text] of stored) {
      const key = getUserSessionStorageKeyFromKeyName(name);
      if (isUserSessionStorageKeyName(name) && !this._cache.has(key)) this._cache.set(key, text);
    }
    this._isPreloaded = true;
  }

  /** Changes are batched and emitted in the next idle callback. */
  onKeyUpdate(handler: KeyUpdateHandler): () => void {
    this._handlers.add(handler);
    return () => {
      this._handlers.delete(handler);
      if (this._handlers.size > 0) return;
      this._notifySoon.cancel();
      this._changedKeys.clear();
    };
  }

  /** Emits the pending change event immediately. */
  flush(): void {
    this._notifySoon.flush();
  }

  /** Drops the cache and notifies all listeners. Call it when another window may have changed the values. */
  refresh(): void {
    this._cache.clear();
    if (this._isPreloaded) {
      this._isPreloaded = false;
      this.preload();
    }
    this._notify([]);
  }

  clear(): void {
    const { storage } = this._options;
    this._cache.clear();
    // Collect the names first, because removing an item shifts the indexes of the others.
    const names = Array.from({ length: storage.length }, (_, index) => storage.key(index));
    for (const name of names) {
      if (name && isUserSessionStorageKeyName(name)) storage.removeItem(name);
    }
  }

  private _readUserId(): string | undefined {
    return this._options.auth.getUserDetails()?.id;
  }

  private _handleUserChange(): void {
    const userId = this._readUserId();
    if (userId === this._userId) return;
    this._userId = userId;
    this.clear();
    this._notify([]);
  }

  private _read(key: string): unknown {
    const text = getValueWithLazyDefault(this._cache.get(key), () => this._readStored(key));
    // Most keys are missing, and an error for each of them would slow down every navigation.
    return text === null ? null : (parseJson(text) ?? null);
  }

  private _readStored(key: string): string | null {
    const { storage } = this._options;
    const unsentName = getUnsentKeyNameInStorage(key, this._userId);
    const text = this._isPreloaded
      ? null
      : ((unsentName && storage.getItem(unsentName)) ??
        storage.getItem(getUserSessionStorageKeyNameInStorage(key)));
    this._cache.set(key, text);
    return text;
  }

  private _write(key: string, value: number | string): void {
    // Fields that unmount at sign-out save their text, after the values have been deleted.
    const userId = this._readUserId();
    if (!userId) return;
    const text = JSON.stringify(value);
    this._cache.set(key, text);
    const name = getUnsentKeyNameInStorage(key, userId) ?? getUserSessionStorageKeyNameInStorage(key);
    this._options.storage.setItem(name, text);
    if (this._handlers.size === 0) return;
    this._changedKeys.add(key);
    this._notifySoon();
  }

  private _notifyChanged(): void {
    const keys = [...this._changedKeys];
    this._changedKeys.clear();
    if (keys.length > 0) this._notify(keys);
  }

  private _notify(keys: readonly string[]): void {
    for (const handler of this._handlers) handler({ type: 'keyupdate', keys });
  }
}
