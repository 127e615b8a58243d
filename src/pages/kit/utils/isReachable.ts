import { fetchUncached } from './fetchUncached';

/** In milliseconds. A ping that was sent during an outage may never get a response. */
const TIMEOUT = 3000;

/** Requests the URL and returns whether there is a response in time. */
export async function isReachable(url: string, signal: AbortSignal): Promise<boolean> {
  try {
    await fetchUncached(url, {
      credentials: 'omit',
      signal: AbortSignal.any([signal, AbortSignal.timeout(TIMEOUT)]),
    });
    // Any response, even an HTTP error, shows that the service is reachable.
    return true;
  } catch {
    return false;
  }
}
