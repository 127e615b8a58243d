/**
 * Adds a preload link to the document head for each new URL, with the type of resource derived
 * from its extension.
 */
const IMAGE_EXTENSIONS = new Set(['svg', 'jpeg', 'jpg', 'png', 'webp']);

function createPreloadLink(url: string): HTMLLinkElement {
  const link = document.createElement('link');
  link.rel = 'preload';
  link.href = url;
  // Without a dot, `lastIndexOf` returns -1 and the slice is the whole URL: "/c" stays "/c",
  // matches no extension and gets no `as`.
  const extension = url.slice(url.lastIndexOf('.') + 1);
  if (IMAGE_EXTENSIONS.has(extension)) link.as = 'image';
  if (extension === 'svg') link.type = 'image/svg+xml';
  return link;
}

/** Adds preload links, so that the browser fetches images before they are displayed. */
export class PreloadAsset {
  private static _shared: PreloadAsset | undefined;

  static getShared(): PreloadAsset {
    PreloadAsset._shared ??= new PreloadAsset();
    return PreloadAsset._shared;
  }

  private readonly _urls = new Set<string>();

  preload(url: string): void {
    // A data URL already contains its content, so there is nothing to fetch.
    if (this._urls.has(url) || url.startsWith('data:')) return;
    this._urls.add(url);
    document.head.append(createPreloadLink(url));
  }
}

export function preloadAsset(url: string): void {
  PreloadAsset.getShared().preload(url);
}
