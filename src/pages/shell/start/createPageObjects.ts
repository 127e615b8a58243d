/*
 * Builds the objects of a page in the order in which they depend on each other: the locale loader,
 * then auth, which needs it, then analytics and the session storage, which need auth. For a
 * signed-in user, `prepareSession` runs in between, and its rejection ends the whole creation. The
 * texts and formats come last, because they use the user's details.
 */
import { once } from 'es-toolkit';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import { I18nLocaleLoader } from '../../../i18n/locale/I18nLocaleLoader';
import { VelmoI18n } from '../../../i18n/VelmoI18n';
import { Analytics } from '../../analytics/Analytics';
import { getInstallationId } from '../../analytics/getInstallationId';
import { UserSessionStorage } from '../../auth/UserSessionStorage';

/** The long-lived objects that the page of every window needs. */
export type PageObjects = Awaited<ReturnType<typeof createPageObjects>>;

/** `prepareSession` runs before anything reads the user's details. */
export async function createPageObjects(
  bridge: VelmoDesktopBridge,
  prepareSession?: (auth: DesktopAuthPrerender) => Promise<void>,
) {
  const { abService, editTextField, ipc, osVersion, storage, sync } = bridge;
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en', storage });
  const auth = await bridge.createAuth(i18nLocaleLoader);
  // `once` keeps the first result, so the installation's ID is looked up a single time however
  // often it is requested.
  const analytics = Analytics.create({
    auth,
    getInstallationId: once(() => getInstallationId(storage)),
    osVersion,
  });
  if (auth.isLoggedIn()) await prepareSession?.(auth);
  const userSessionStorage = new UserSessionStorage({ auth, storage });

  await bridge.syncLoaded;
  // Read after `prepareSession`, so that the date, time and week settings below come from the
  // refreshed details.
  const userDetails = auth.getUserDetails();
  const i18n = new VelmoI18n({
    ...i18nLocaleLoader.localeData,
    dateFormat: userDetails?.webConfig?.dateFormat,
    timeFormat: userDetails?.webConfig?.timeFormat,
    weekStartDay: userDetails?.firstDayOfWeek,
  });
  return {
    abService,
    analytics,
    auth,
    editTextField,
    i18n,
    i18nLocaleLoader,
    reportRendered: () => ipc.reportRendered(),
    storage,
    sync,
    userSessionStorage,
  };
}
