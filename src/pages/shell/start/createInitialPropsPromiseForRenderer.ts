import { logErrorBound } from '../../../base/logError';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import { I18nLocaleLoader } from '../../../i18n/I18nLocaleLoader';
import { VelmoI18n } from '../../../i18n/VelmoI18n';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoAuthError } from '../../../model/errors/VelmoAuthError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { Analytics } from '../../analytics/Analytics';
import { getInstallationId } from '../../analytics/getInstallationId';
import { UserSessionStorage } from '../../auth/UserSessionStorage';
import { createPageNavigation } from './createPageNavigation';

/** What the main window's page is built on; made once for each load of the page. */
export type StartObjects = Awaited<ReturnType<typeof createInitialPropsPromiseForRenderer>>;

export async function createInitialPropsPromiseForRenderer(bridge: VelmoDesktopBridge) {
  const { abService, osVersion, storage, sync } = bridge;
  // First of all: links that come during the start wait in the order in which they came.
  const navigation = createPageNavigation(bridge);
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en', storage });
  const auth = await bridge.createAuth(i18nLocaleLoader);
  const analytics = Analytics.create({
    auth,
    getInstallationId: () => getInstallationId(storage),
    osVersion,
  });
  if (auth.isLoggedIn()) await refreshUser(auth);
  const userSessionStorage = new UserSessionStorage({ auth, storage });

  const userDetails = auth.getUserDetails();
  const i18n = new VelmoI18n({
    ...i18nLocaleLoader.localeData,
    dateFormat: userDetails?.webConfig?.dateFormat,
    timeFormat: userDetails?.webConfig?.timeFormat,
    weekStartDay: userDetails?.firstDayOfWeek,
  });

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

  if (userDetails) {
    abService
      .fetchFromServer(userDetails.email)
      .catch(logErrorBound('createInitialPropsPromiseForRenderer(): experiments', 'debug'));
  }
  return {
    ...navigation,
    abService,
    analytics,
    auth,
    i18n,
    i18nLocaleLoader,
    storage,
    sync,
    userSessionStorage,
  };
}

async function refreshUser(auth: DesktopAuthPrerender): Promise<void> {
  try {
    await auth.refreshUserFromServer();
  } catch (error) {
    if (VelmoAuthError.isVelmoAuthError(error) && error.code === AuthStatusCode.NETWORK_UNAVAILABLE) {
      throw new NetworkOfflineError();
    }
    // The session has ended: the sign-in screens come next.
    await auth.logout();
    return;
  }
  // The details reach this page a moment after the answer.
  if (!auth.getUserDetails()) {
    await new Promise<void>((resolve) => {
      const release = auth.subscribe('userDetailsUpdate', () => {
        release();
        resolve();
      });
    });
  }
}
