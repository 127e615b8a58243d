import type { PageChannel } from '../base/PageChannel';
import { DesktopStorageConfig } from '../model/ipc/DesktopStorageConfig';

interface ReadResponse {
  error: string | null;
  value: string | null;
}

/** Exposes the main process's settings store through the Web Storage interface. */
export class DesktopStorageRenderer {
  constructor(private readonly _channel: PageChannel) {}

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
    return this._read(DesktopStorageConfig.GET, key);
  }

  key(index: number): string | null {
    return this._read(DesktopStorageConfig.KEY_INDEX, index);
  }

  setItem(key: string, value: string): void {
    this._channel.send(DesktopStorageConfig.SET, key, value);
  }

  removeItem(key: string): void {
    this._channel.send(DesktopStorageConfig.DELETE, key);
  }

  getItemAsync(key: string): Promise<string | null> {
    return this._channel.request(DesktopStorageConfig.GET_ASYNC, key) as Promise<string | null>;
  }

  async setItemAsync(key: string, value: string): Promise<void> {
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
