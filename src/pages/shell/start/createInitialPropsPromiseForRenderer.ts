/*
 * Assembles what the main window keeps for as long as its page lives: navigation first, then the
 * page objects with a session refresh hooked in, then selected members of the bridge. The result
 * is one flat object, which the shell reads through `StartObjectsContext`. A failed refresh
 * rejects the whole promise, and `loadApplication` then picks a fallback screen.
 */
import { logErrorBound } from '../../../base/logError';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { createPageNavigation } from './createPageNavigation';
import { createPageObjects } from './createPageObjects';
import { refreshUser } from './waitForService';

/** The long-lived objects of the main window, created once per page load. */
export type StartObjects = Awaited<ReturnType<typeof createInitialPropsPromiseForRenderer>>;

export async function createInitialPropsPromiseForRenderer(bridge: VelmoDesktopBridge) {
  // This must come first, so that deep links received during start-up are queued in order of arrival.
  const navigation = createPageNavigation(bridge);
  const pageObjects = await createPageObjects(bridge, (auth) => refreshUser(auth, bridge));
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

  // The details may be missing, and then no experiments are fetched. The fetch isn't awaited, so a
  // slow or failing answer doesn't hold up the start.
  const userDetails = auth.getUserDetails();
  if (userDetails) {
    abService
      .fetchFromServer(userDetails.email)
      .catch(logErrorBound('createInitialPropsPromiseForRenderer(): experiments', 'debug'));
  }
  const { appUpdater, downloads, ipc, notificationManager, platform, rateUs, saveStatus, timeTracker } =
    bridge;
  const desktop = {
    appUpdater,
    downloads,
    ipc,
    notificationManager,
    platform,
    rateUs,
    saveStatus,
    timeTracker,
  };
  // Later spreads win, so a new key in `desktop` would replace a page object of the same name.
  return { ...navigation, ...pageObjects, ...desktop };
}
