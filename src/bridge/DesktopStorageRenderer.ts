import type { PageChannel } from '../base/PageChannel';
import { AUTH_TOKEN_LS_KEY } from '../model/config/storageKeys';
import { DesktopStorageConfig } from '../model/ipc/DesktopStorageConfig';

interface ReadResponse {
  error: string | null;
  value: string | null;
}

/** How long the values that were read at the page's start are used, in milliseconds. */
const START_DURATION = 5000;

/** Whether the page shows its first view. */
const isPainted = () => performance.getEntriesByName('first-contentful-paint').length > 0;

/** Exposes the main process's settings store through the Web Storage interface. */
export class DesktopStorageRenderer {
  /**
   * The values at the page's start, when a dozen of them are needed before the first view can render. Each
   * separate read would block the page. Later, another window may have changed them.
   */
  private _startValues: ReadonlyMap<string, string> | undefined;
  private readonly _writtenKeys = new Set<string>();
  /** The keys that were read before. A repeated read wants the newest value, unless the page is still starting. */
  private readonly _readKeys = new Set<string>();

  constructor(private readonly _channel: PageChannel) {
    this._startValues = _channel.read(DesktopStorageConfig.GET_ALL) as Map<string, string>;
    setTimeout(() => {
      this._startValues = undefined;
    }, START_DURATION);
  }

  get length(): number {
    const length = this._channel.read(DesktopStorageConfig.SIZE);
    if (typeof length !== 'number') {
      throw new TypeError(
        `DesktopStorageRenderer#length: Returned length is type of "${typeof length}" instead of number`,
      );
    }
    return length;
  }

  getItem(key: string): string | null {
    // The token is only sent to a page that asks for it.
    const isOutdated = this._writtenKeys.has(key) || (this._readKeys.has(key) && isPainted());
    if (!this._startValues || key === AUTH_TOKEN_LS_KEY || isOutdated) {
      return this._read(DesktopStorageConfig.GET, key);
    }
    this._readKeys.add(key);
    return this._startValues.get(key) ?? null;
  }

  /** Returns all values except the auth token, by key. A single request replaces many blocking reads. */
  readAll(): ReadonlyMap<string, string> {
    return this._channel.read(DesktopStorageConfig.GET_ALL) as Map<string, string>;
  }

  key(index: number): string | null {
    return this._read(DesktopStorageConfig.KEY_INDEX, index);
  }

  setItem(key: string, value: string): void {
    this._writtenKeys.add(key);
    this._channel.send(DesktopStorageConfig.SET, key, value);
  }

  removeItem(key: string): void {
    this._writtenKeys.add(key);
    this._channel.send(DesktopStorageConfig.DELETE, key);
  }

  getItemAsync(key: string): Promise<string | null> {
    return this._channel.request(DesktopStorageConfig.GET_ASYNC, key) as Promise<string | null>;
  }

  async setItemAsync(key: string, value: string): Promise<void> {
    this._writtenKeys.add(key);
    await this._channel.request(DesktopStorageConfig.SET_ASYNC, key, value);
  }

  clear(): never {
    throw new Error(
      "DesktopStorageRenderer#clear(): Shouldn't never be called. You should clean properties manually, " +
        'to prevent multi-session properties from being removed',
    );
  }

  private _read(message: string, parameter: string | number): string | null {
    const { error, value } = this._channel.read(message, parameter) as ReadResponse;
    if (error != null) throw new TypeError(error);
    return value;
  }
}
