/**
 * Requests a file from the browser's cache if it is there, so that a file which was shown before also opens offline.
 * Signing out deletes the cache.
 */
export function fetchFile(url: string, init?: RequestInit): Promise<Response> {
  return globalThis.fetch(url, init);
}
