import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoAuthError } from '../../../model/errors/VelmoAuthError';
import { ServiceFailureError } from './ServiceFailureError';

/** In milliseconds. The request may still succeed if the outage ends at this moment. */
const OUTAGE_GRACE = 2000;
/** In milliseconds. The sync engine repeats a failed first sync after 5 s. */
const FIRST_SYNC_GRACE = 7000;
/** In milliseconds. A run that succeeds ends shortly before its records arrive. */
const REPEATED_SYNC_GRACE = 2000;
/** The milliseconds between two attempts while the service fails. The delay doubles each time. */
const FIRST_RETRY_DELAY = 5000;
const MAX_RETRY_DELAY = 30_000;

type SyncEvents = Pick<DesktopSyncPrerender, 'on' | 'isOnline' | 'isReady'>;

/**
 * Loads the user's details from the service. Throws a `NetworkOfflineError` or a `ServiceFailureError` if that is
 * impossible, unless the main process still has them, as it does when only the page is reloaded.
 */
export async function refreshUser(
  auth: DesktopAuthPrerender,
  { sync, syncLoaded }: Pick<VelmoDesktopBridge, 'sync' | 'syncLoaded'>,
): Promise<void> {
  try {
    await failInOutage(auth.refreshUserFromServer(), sync, syncLoaded);
  } catch (error) {
    if (VelmoAuthError.isTokenRejected(error)) {
      // The session is no longer valid. Signing out shows the sign-in screens.
      await auth.logout();
      return;
    }
    // Signing out deletes the user's data on this computer, so a service that is failing must not cause it.
    if (auth.getUserDetails()) return;
    throw isServiceFailing(error) ? new ServiceFailureError(retryRefresh(auth)) : new NetworkOfflineError();
  }
  // The main process sends the user details in a separate message, which may arrive after the response.
  if (!auth.getUserDetails()) {
    await new Promise<void>((resolve) => {
      const release = auth.subscribe('userDetailsUpdate', () => {
        release();
        resolve();
      });
    });
  }
}

/** Throws the same errors as `refreshUser` if there are no records yet and the service can't send them. */
export async function waitForFirstSync(sync: SyncEvents): Promise<void> {
  if (sync.isReady()) return;
  const firstSync = new Promise<void>((resolve) => {
    const release = sync.on('first-sync', () => {
      release();
      resolve();
    });
  });
  let timer: ReturnType<typeof setTimeout> | undefined;
  let grace = FIRST_SYNC_GRACE;
  let release = () => {};
  const failure = new Promise<never>((_, reject) => {
    release = sync.on('connectivity-change', ({ isOnline, isSyncing }) => {
      // The first sync of a large account takes long, so a run in progress is no failure.
      clearTimeout(timer);
      if (!isOnline || isSyncing) return;
      timer = setTimeout(() => reject(new ServiceFailureError(firstSync)), grace);
      grace = REPEATED_SYNC_GRACE;
    });
  });
  try {
    await failInOutage(Promise.race([firstSync, failure]), sync);
  } finally {
    clearTimeout(timer);
    release();
  }
}

/**
 * Rejects once the sync engine can't reach the service, because the request itself may wait for much longer. With
 * `syncLoaded`, this includes an outage from before the page was reloaded, of which no event tells.
 */
async function failInOutage(
  request: Promise<void>,
  sync: SyncEvents,
  syncLoaded?: Promise<void>,
): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let release = () => {};
  const outage = new Promise<never>((_, reject) => {
    const update = () => {
      if (!sync.isOnline()) {
        timer ??= setTimeout(() => reject(new NetworkOfflineError()), OUTAGE_GRACE);
        return;
      }
      clearTimeout(timer);
      timer = undefined;
    };
    release = sync.on('connectivity-change', update);
    void syncLoaded?.then(update);
  });
  try {
    await Promise.race([request, outage]);
  } finally {
    clearTimeout(timer);
    release();
  }
}

/** Whether the service has responded with an error that isn't about this session. */
function isServiceFailing(error: unknown): boolean {
  return (
    VelmoAuthError.isVelmoAuthError(error) &&
    error.code !== AuthStatusCode.NETWORK_UNAVAILABLE &&
    !VelmoAuthError.isTokenRejected(error)
  );
}

async function retryRefresh(auth: DesktopAuthPrerender): Promise<void> {
  for (let delay = FIRST_RETRY_DELAY; ; delay = Math.min(2 * delay, MAX_RETRY_DELAY)) {
    await new Promise((resolve) => setTimeout(resolve, delay));
    const error = await auth.refreshUserFromServer().catch((error) => error);
    if (!isServiceFailing(error)) return;
  }
}
