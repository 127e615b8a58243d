/** The sync engine's delays and timeouts, in milliseconds. */
export interface SyncTimings {
  /** The debounce delay between the last change and a push. */
  push: number;
  /** The longest time for which further changes and responses can postpone a push. */
  pushMax: number;
  /** The delay between pings while the service is unreachable. */
  probe: number;
  /** A ping without a response for this long has failed. */
  ping: number;
  /** The engine checks whether the service is reachable if a run has had no response for this long. */
  stall: number;
  /** The delay before a retry after a timeout or a server error. */
  retry: number;
  /** A new run may start if the current one has had no response for this long. */
  overlap: number;
  /** The timeout of one HTTP request. Must be shorter than `overlap`. */
  request: number;
  /** How long a push over the WebSocket waits for any message from the service. */
  socketResponse: number;
  /** The delay before a closed WebSocket is reopened. */
  socketReopen: number;
  /** The base and maximum of the exponential backoff before a failing WebSocket is used again. */
  fallbackBase: number;
  fallbackMax: number;
  /** How long a sign-out waits for unsynced changes to be sent. */
  signOut: number;
}

export const SYNC_TIMINGS: SyncTimings = {
  push: 500,
  pushMax: 2000,
  probe: 2000,
  ping: 5000,
  stall: 3000,
  retry: 5000,
  overlap: 30_000,
  request: 25_000,
  socketResponse: 10_000,
  socketReopen: 30_000,
  fallbackBase: 10_000,
  fallbackMax: 120_000,
  signOut: 3000,
};
