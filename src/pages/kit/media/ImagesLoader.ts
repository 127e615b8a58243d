import { getLocalSrcSet } from './getLocalSrcSet';

const DEFAULT_TIMEOUT = 60_000;

/** Preloads images. Concurrent loads of the same URL share one request. */
export class ImagesLoader {
  private static _shared: ImagesLoader | undefined;

  static getShared(): ImagesLoader {
    ImagesLoader._shared ??= new ImagesLoader();
    return ImagesLoader._shared;
  }

  private readonly _loaded = new Set<string>();
  private readonly _loading = new Map<string, Promise<void>>();

  isLoaded(src: string): boolean {
    return this._loaded.has(src);
  }

  async load(src: string, timeout = DEFAULT_TIMEOUT): Promise<void> {
    if (!this.isLoaded(src)) await this.reload(src, timeout);
  }

  /** Rejects if the image can't be decoded or is not ready after `timeout` milliseconds. */
  reload(src: string, timeout = DEFAULT_TIMEOUT): Promise<void> {
    const running = this._loading.get(src);
    if (running) return running;
    const loading = this._decode(src, timeout).finally(() => this._loading.delete(src));
    this._loading.set(src, loading);
    return loading;
  }

  private async _decode(src: string, timeout: number): Promise<void> {
    const image = new Image();
    image.srcset = getLocalSrcSet(src) ?? '';
    image.src = src;
    // An image that loads after the timeout is still recorded as loaded.
    const decoded = image.decode().then(() => void this._loaded.add(src));
    let timer: ReturnType<typeof setTimeout> | undefined;
    const timedOut = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('ImagesLoader#reload(): timeout')), timeout);
    });
    await Promise.race([decoded, timedOut]).finally(() => clearTimeout(timer));
  }
}
