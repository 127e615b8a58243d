/** Waits of the sync engine, in milliseconds. */
export interface SyncTimings {
  /** A push starts this long after the last change. */
  push: number;
  /** After a time-out or trouble of the service. */
  retry: number;
  /** After this long without an answer a new run may start. */
  overlap: number;
  /** For one request over HTTP; shorter than `overlap`. */
  request: number;
  /** A push on the socket waits this long for any answer. */
  socketResponse: number;
  /** Until a socket that was closed is opened again. */
  socketReopen: number;
  /** Base and ceiling of the time that a socket in trouble stays closed. */
  fallbackBase: number;
  fallbackMax: number;
  /** A sign-out waits at most this long for the last changes to be sent. */
  signOut: number;
}

export const SYNC_TIMINGS: SyncTimings = {
  push: 500,
  retry: 5000,
  overlap: 30_000,
  request: 25_000,
  socketResponse: 10_000,
  socketReopen: 30_000,
  fallbackBase: 10_000,
  fallbackMax: 120_000,
  signOut: 3000,
};
