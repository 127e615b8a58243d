/*
 * Wires the main process together: it opens the settings store, serves the pages, connects the
 * updater, creates the application and ties its end to the shell's quit event. The store comes
 * first because the storage wraps it, and the page handler, the locale loader and the application
 * all read from that storage. One SaveStatus and one DesktopSharedGlobalsRef are passed to several
 * components, which communicate through them.
 */
import { join } from 'node:path';
import { logError, logErrorBound } from '../base/logError';
import { I18nLocaleLoader } from '../i18n/locale/I18nLocaleLoader';
import { AUTH_TOKEN_LS_KEY, DEFAULT_VIEW_PATH_CACHE_LS_KEY } from '../model/config/storageKeys';
import {
  MICROSOFT_OAUTH_SETTINGS,
  SETTINGS_GOOGLE_NATIVE_CLIENT_CUSTOM_SCHEME,
} from '../model/config/thirdPartyServices';
import { DesktopConfig } from '../model/ipc/DesktopConfig';
import { isMacStore } from '../model/PlatformConfig';
import type { DesktopShell } from '../platform/DesktopShell';
import { DesktopApplication } from './DesktopApplication';
import { configureMediaPermissions } from './pages/configureMediaPermissions';
import { createPageFileHandler } from './pages/createPageFileHandler';
import { findFirstScreenFiles } from './pages/findFirstScreenFiles';
import type { Settings } from './readSettings';
import { DesktopStorageMain } from './storage/DesktopStorageMain';
import { migrateOldStore } from './storage/migrateOldStore';
import { SaveStatus } from './storage/SaveStatus';
import { SmallStore } from './storage/SmallStore';
import {
  ENCRYPTED_STORE_KEYS,
  VELMO_SMALL_STORE_FILENAME_NEW,
  VELMO_SMALL_STORE_FILENAME_OLD,
} from './storage/storeKeys';
import { DesktopSharedGlobalsRef } from './update/DesktopSharedGlobalsRef';
import { initializeDesktopUpdateApplicationMain } from './update/initializeDesktopUpdateApplicationMain';
import { quitAfterUpdate } from './update/quitAfterUpdate';

const VELMO_WINDOWS_NOTIFICATIONS_GUID = 'com.velmo.mac';

export interface BootOptions {
  shell: DesktopShell;
  settings: Settings;
  /** The folder that contains the built pages. */
  pagesFolder: string;
}

function openStore(
  { secrets }: DesktopShell,
  { dataFolder, oldStoreKey }: Settings,
  saveStatus: SaveStatus,
): SmallStore {
  const store = SmallStore.open(join(dataFolder, VELMO_SMALL_STORE_FILENAME_NEW), {
    secrets,
    secretKeys: ENCRYPTED_STORE_KEYS,
    onProblem: (text, error) => logError(error, text),
    onSaved: (isSaved) => saveStatus.report('settings', isSaved),
  });
  // Without the old key, the old file isn't touched. The migration receives a function instead of
  // an open store, so the old file is opened only when migrateOldStore calls it.
  if (oldStoreKey) {
    const path = join(dataFolder, VELMO_SMALL_STORE_FILENAME_OLD);
    migrateOldStore(() => SmallStore.open(path, { encryptionKey: oldStoreKey }), store);
  }
  // `has` without a readable value means that the entry exists but couldn't be decrypted. If the
  // secrets aren't persistent, that is expected after a restart, and bootApplication prints a
  // different message, so at most one of the two appears.
  if (store.has(AUTH_TOKEN_LS_KEY) && store.get(AUTH_TOKEN_LS_KEY) === undefined && secrets.isPersistent) {
    console.log('The stored sign-in is damaged or was encrypted with another key. Please sign in again.');
  }
  return store;
}

/** Starts the application's components in order. They are destroyed in reverse order before quitting. */
export async function bootApplication(options: BootOptions): Promise<void> {
  // Everything from here to the creation of the locale loader runs without an await, so no other
  // event is handled before the schemes, the page handler and the updater are set up.
  const { shell, settings, pagesFolder } = options;
  const { serviceOrigin, dataFolder } = settings;
  shell.app.registerScheme(SETTINGS_GOOGLE_NATIVE_CLIENT_CUSTOM_SCHEME);
  shell.app.registerScheme(MICROSOFT_OAUTH_SETTINGS.desktopMasScheme);
  if (shell.platform === 'win32') shell.app.setUserModelId(VELMO_WINDOWS_NOTIFICATIONS_GUID);
  configureMediaPermissions(shell.pages);
  const pageSettings = { VELMO_SERVICE: serviceOrigin, VELMO_INSTALLER: isMacStore() ? 'mac store' : '' };
  const saveStatus = new SaveStatus();
  const store = openStore(shell, settings, saveStatus);
  const storage = DesktopStorageMain.create({ store, messages: shell.messages });
  // Reads the storage at each call, not once at boot, so the result follows the current sign-in.
  // Without a token there is nothing to preload.
  const findPreloads = async () => {
    if (!storage.getItem(AUTH_TOKEN_LS_KEY)) return [];
    try {
      // The await keeps a rejection inside this try. Returning the bare promise would bypass the
      // catch and the empty fallback.
      return await findFirstScreenFiles(pagesFolder, storage.getItem(DEFAULT_VIEW_PATH_CACHE_LS_KEY));
    } catch (error) {
      // The page also loads these files itself, only later.
      logError(error, 'findFirstScreenFiles()');
      return [];
    }
  };
  shell.pages.serve(createPageFileHandler(pagesFolder, pageSettings, serviceOrigin, findPreloads));
  // Not awaited, so the boot continues meanwhile, and a failure is logged without stopping it.
  shell.pages.prepare(DesktopConfig.DESKTOP_URI).catch(logErrorBound('bootApplication()'));
  if (!shell.secrets.isPersistent) {
    console.log('No system keychain was found. Set VELMO_SECRET_KEY to stay signed in after Velmo quits.');
  }

  // The updater, the application and quitAfterUpdate must all get this same instance, or they
  // wouldn't see each other's changes.
  const sharedGlobalsRef = new DesktopSharedGlobalsRef();
  const { updater, messages } = shell;
  let application: DesktopApplication | undefined;
  if (updater) {
    // The updater is connected before the application exists. Until `application` is assigned
    // below, the answer is true, as there is nothing yet that could object to quitting.
    const mayQuit = async () => application?.mayQuit() ?? true;
    initializeDesktopUpdateApplicationMain({ updater, messages, sharedGlobalsRef, mayQuit });
  }

  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en', storage });
  const created = await DesktopApplication.create({
    shell,
    storage,
    i18nLocaleLoader,
    sharedGlobalsRef,
    serviceOrigin,
    dataFolder,
    saveStatus,
  });
  application = created;

  quitAfterUpdate(
    sharedGlobalsRef,
    () => created.isAppWindowDestroyed(),
    () => shell.app.quit(),
  );
  shell.app.on('activate', () => created.show());
  // On Windows, a sign-in redirect to a custom scheme also arrives as a second instance. This
  // listener then shows the window, while waitForSchemeRedirect reads the URL from the same event.
  shell.app.on('second-instance', () => created.show());
  // Quitting can be requested repeatedly, for example by the two signals of one Ctrl+C. The flag
  // lets the components be destroyed only once. The storage goes last because the application was
  // built on it.
  let isQuitting = false;
  shell.app.on('before-quit', () => {
    if (isQuitting) return;
    isQuitting = true;
    created.destroy();
    storage.destroy();
  });
  // The user has closed the window while the records were loading.
  if (created.isAppWindowDestroyed()) shell.app.quit();
}
