/**
 * Like `fetch`, but the browser keeps no copy of the response on the disk, where it would stay readable for other users
 * of the computer. Not every service forbids that itself.
 */
export function fetchUncached(input: string | URL, init?: RequestInit): Promise<Response> {
  return globalThis.fetch(input, { ...init, cache: 'no-store' });
}
