import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { fetchUncached } from '../../kit/utils/fetchUncached';
import { isReachable } from '../../kit/utils/isReachable';

/** In milliseconds. Most responses arrive sooner. */
const PING_INTERVAL = 4000;

/**
 * Like `fetchUncached`, but rejects with a `NetworkOfflineError` if two pings in a row fail during the request. The
 * browser would wait for minutes if the connection has died without being closed.
 */
export async function fetchWhileReachable(url: string, init: RequestInit): Promise<Response> {
  const outage = new AbortController();
  const end = new AbortController();
  let failures = 0;
  const pingUrl = serviceUrls.SETTINGS_API_ORIGIN_URL + SERVICE_PATHS.ping;
  const ping = async () => {
    const hasResponded = await isReachable(pingUrl, end.signal);
    if (end.signal.aborted) return;
    failures = hasResponded ? 0 : failures + 1;
    if (failures > 1) outage.abort(new NetworkOfflineError());
    else timer = setTimeout(ping, PING_INTERVAL);
  };
  let timer = setTimeout(ping, PING_INTERVAL);
  const signals = init.signal ? [init.signal, outage.signal] : [outage.signal];
  try {
    return await fetchUncached(url, { ...init, signal: AbortSignal.any(signals) });
  } finally {
    clearTimeout(timer);
    end.abort();
  }
}
