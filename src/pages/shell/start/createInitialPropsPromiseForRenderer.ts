import { logErrorBound } from '../../../base/logError';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoAuthError } from '../../../model/errors/VelmoAuthError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { createPageNavigation } from './createPageNavigation';
import { createPageObjects } from './createPageObjects';

/** The long-lived objects of the main window, created once per page load. */
export type StartObjects = Awaited<ReturnType<typeof createInitialPropsPromiseForRenderer>>;

export async function createInitialPropsPromiseForRenderer(bridge: VelmoDesktopBridge) {
  // This must come first, so that deep links received during start-up are queued in order of arrival.
  const navigation = createPageNavigation(bridge);
  const pageObjects = await createPageObjects(bridge, refreshUser);
  const { abService, analytics, auth, sync } = pageObjects;

  sync.on('first-sync', ({ duration }) => {
    VelmoErrorReporter.addBreadcrumb({
      message: 'MARK - sync - First sync from server',
      category: 'sync',
      level: 'info',
      data: { duration: String(duration) },
    });
    analytics.track('FIRST_SYNC_COMPLETED', { extra_double1: duration });
  });
  analytics.track('opened');

  const userDetails = auth.getUserDetails();
  if (userDetails) {
    abService
      .fetchFromServer(userDetails.email)
      .catch(logErrorBound('createInitialPropsPromiseForRenderer(): experiments', 'debug'));
  }
  const { appUpdater, ipc, notificationManager, platform, rateUs, timeTracker } = bridge;
  const desktop = { appUpdater, ipc, notificationManager, platform, rateUs, timeTracker };
  return { ...navigation, ...pageObjects, ...desktop };
}

async function refreshUser(auth: DesktopAuthPrerender): Promise<void> {
  try {
    await auth.refreshUserFromServer();
  } catch (error) {
    // Signing out deletes the user's data on this computer, so a service that is failing must not cause it.
    if (!VelmoAuthError.isTokenRejected(error)) throw new NetworkOfflineError();
    // The session is no longer valid. Signing out shows the sign-in screens.
    await auth.logout();
    return;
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
