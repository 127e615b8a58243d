/*
 * Builds the long-lived services of the main process in the order of their dependencies and
 * connects them to the main window. `create` holds the pages' messages, opens the window while the
 * records load, runs the constructor, which registers the handlers, and only then releases the
 * messages. The services share one `Cleanup`; once its signal is aborted, late calls to show the
 * window or to send a deep link do nothing.
 */
import { Cleanup } from '../base/Cleanup';
import { logError } from '../base/logError';
import type { DeepLinkAction } from '../bridge/DesktopDeepLinksPrerender';
import type { I18nLocaleLoader } from '../i18n/locale/I18nLocaleLoader';
import { isServiceLocal } from '../model/config/getServiceOrigin';
import { DesktopConfig } from '../model/ipc/DesktopConfig';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import { isMacStore } from '../model/PlatformConfig';
import type { DesktopShell, ShellWindow } from '../platform/DesktopShell';
import { AbService } from './abservice/AbService';
import { DesktopAbServiceMain } from './abservice/DesktopAbServiceMain';
import { AuthDesktop } from './auth/AuthDesktop';
import { DesktopAuthMain } from './auth/DesktopAuthMain';
import { keepUserDetailsInSync } from './auth/keepUserDetailsInSync';
import { storeUnsentUserDetails } from './auth/unsentUserDetails';
import { createMainI18n } from './createMainI18n';
import { handleSystemRequests } from './ipc/handleSystemRequests';
import { handleThirdPartyAuthRequests } from './ipc/handleThirdPartyAuthRequests';
import { createDesktopMacOsMenuBar, createDesktopWindowsMenuBar } from './menus/menuBars';
import { DesktopNewTaskModal } from './newTask/DesktopNewTaskModal';
import { DesktopNotificationsManagerMain } from './notifications/DesktopNotificationsManagerMain';
import { DesktopPreferencesModal } from './preferences/DesktopPreferencesModal';
import { DesktopFcmPushReceiver } from './push/DesktopFcmPushReceiver';
import type { DesktopStorageMain } from './storage/DesktopStorageMain';
import { hasLegacySettings, migrateSettings } from './storage/migrateSettings';
import type { SaveStatus } from './storage/SaveStatus';
import { UnsavedChangesGuard } from './storage/UnsavedChangesGuard';
import { DesktopSyncMain } from './sync/DesktopSyncMain';
import { RecordsForPage } from './sync/RecordsForPage';
import { SyncDesktop } from './sync/SyncDesktop';
import { SyncDesktopAppActivityManager } from './sync/SyncDesktopAppActivityManager';
import { DesktopTimeTrackerMain } from './timeTracker/DesktopTimeTrackerMain';
import { createDesktopTray } from './tray/createDesktopTray';
import { getStartupMode } from './tray/createLaunchControlMenu';
import { DesktopTrayManager } from './tray/DesktopTrayManager';
import type { DesktopSharedGlobalsRef } from './update/DesktopSharedGlobalsRef';
import { createApplicationWindow } from './windows/createApplicationWindow';
import { installCloseGuard } from './windows/installCloseGuard';

/** In milliseconds. A page that crashes again within this time may crash at every start. */
const CRASH_LOOP_TIME = 60_000;

export interface ApplicationOptions {
  shell: DesktopShell;
  storage: DesktopStorageMain;
  i18nLocaleLoader: I18nLocaleLoader;
  /**
   * Holds a flag that is looked up when needed, so a change made after the start still takes
   * effect.
   */
  sharedGlobalsRef: DesktopSharedGlobalsRef;
  serviceOrigin: string;
  /** The folder that contains the local database. */
  dataFolder: string;
  /**
   * Receives the results of saving records. The constructor also listens to it and passes it to
   * the guard that runs before quitting.
   */
  saveStatus: SaveStatus;
}

/** Owns the main-process objects that live as long as the application. */
export class DesktopApplication {
  static async create(options: ApplicationOptions): Promise<DesktopApplication> {
    const { shell, storage, i18nLocaleLoader } = options;
    const abService = new AbService(storage);
    const auth = new AuthDesktop({
      abService,
      storage,
      i18nLocaleLoader,
      shell,
      isMacStoreBuild: isMacStore(),
    });
    const sync = new SyncDesktop({
      auth,
      getClientId: () => storage.getClientId(),
      serviceOrigin: options.serviceOrigin,
      dataFolder: options.dataFolder,
      onSaved: (isSaved) => options.saveStatus.report('records', isSaved),
    });
    // Loading many records takes longer than opening the window, whose page then waits for its first response.
    const releaseMessages = shell.holdMessages();
    const [window] = await Promise.all([openMainWindow(options, auth), sync.load()]);
    // The page shows nothing until it has the records, so they come before the first sync.
    const records = new RecordsForPage();
    await records.prepare(sync.read());
    // The constructor runs before `releaseMessages`, because a message released earlier would find
    // no handler.
    const application = new DesktopApplication(options, abService, auth, sync, records, window);
    // The migrations need a response from the service, which an ordinary start doesn't wait for.
    const mustMigrateFirst = hasLegacySettings(storage);
    const migrating = migrateSettings(auth, storage);
    // With legacy settings, the messages stay held until the migration ends. Otherwise it goes on
    // in the background while the pages are already being answered.
    if (mustMigrateFirst) await migrating;
    releaseMessages();
    return application;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _syncAppActivityManager: SyncDesktopAppActivityManager;
  private readonly _trayManager: DesktopTrayManager;
  private readonly _preferencesModal: DesktopPreferencesModal;
  private readonly _unsavedChangesGuard: UnsavedChangesGuard;
  /**
   * Minus infinity makes the first crash count as not repeated, because the time since then is
   * infinite.
   */
  private _lastCrashTime = Number.NEGATIVE_INFINITY;

  /** Registers all IPC handlers. The first page's messages are held until then. */
  constructor(
    private readonly _options: ApplicationOptions,
    abService: AbService,
    auth: AuthDesktop,
    sync: SyncDesktop,
    records: RecordsForPage,
    private readonly _appWindow: ShellWindow,
  ) {
    const { shell, storage, serviceOrigin } = _options;
    const { messages } = shell;
    // The records are complete here, since `create` has awaited `sync.load()` before it calls the
    // constructor.
    sync.start();
    this._cleanup.add(() => sync.destroy());
    this._cleanup.add(auth.addLogoutPreparation(() => sync.flushBeforeSignOut()));
    this._cleanup.add(keepUserDetailsInSync(auth, sync));
    this._cleanup.add(
      auth.onAccountRemoved(() => {
        const userId = sync.deleteLastUser();
        // Without a user ID there are no stored values to address.
        if (userId === undefined) return;
        // The empty last argument says that nothing is left to send for the removed account.
        storeUnsentUserDetails(storage, { id: userId, myDaySuggestionFilters: null }, {});
        storage.removeUnsentValues(userId);
      }),
    );
    this._cleanup.add(this._appWindow.on('online', () => sync.reconnect()));
    this._syncAppActivityManager = SyncDesktopAppActivityManager.create(sync, shell.power);
    this._unsavedChangesGuard = UnsavedChangesGuard.create({
      shell,
      status: _options.saveStatus,
      // Unsaved changes may be in the records or in the settings, so both are written.
      save() {
        sync.saveNow();
        storage.saveNow();
      },
      showMainWindow: () => this.show(),
    });
    // If sync has nothing unsaved, the user isn't asked at all. Otherwise, a sign-out needs the
    // same consent as quitting.
    auth.setSignOutCheck(async () => !sync.isDirty() || this.mayQuit());
    this._cleanup.add(
      _options.saveStatus.onChange(() => {
        // Continues only when saving works, which is when a postponed sign-out can go ahead.
        if (_options.saveStatus.isFailing) return;
        // If the service has ended the session, the next sync repeats a sign-out that the user has cancelled. Earlier, it
        // would only ask the same question again.
        sync.cancelSignOut();
        sync.syncWithoutActivate();
      }),
    );
    // The order of the next steps follows their arguments: the new-task window needs `syncMain`,
    // the tray needs that window, and the tray manager needs the tray.
    const syncMain = DesktopSyncMain.create(sync, auth, messages, records);
    const newTaskModal = DesktopNewTaskModal.create({ shell, auth, sync: syncMain, storage });
    this._preferencesModal = new DesktopPreferencesModal(shell, auth);
    const tray = createDesktopTray({
      shell,
      storage,
      newTaskModal,
      isUserReady: () => syncMain.isUserReady(),
      onOpenMainWindow: () => this.show(),
      onPreferences: () => this._preferencesModal.toggle(),
    });
    this._trayManager = DesktopTrayManager.create({ shell, tray, auth, sync: syncMain });
    const notifications = DesktopNotificationsManagerMain.create({
      shell,
      auth,
      sync,
      storage,
      i18n: createMainI18n(auth.getUserDetails()),
      // A notification's action reaches the page as a deep link, which also brings the window to
      // the front.
      sendDeepLink: (action) => this._handleDeepLinkActionPush(action),
      bringToFront: () => this.show(),
    });
    this._cleanup.add(
      notifications.manager.addNotificationShowRequestedListener(() =>
        this._trayManager.notificationShowRequested(),
      ),
    );
    handleSystemRequests(shell);
    handleThirdPartyAuthRequests(shell, storage);
    // Gathers the objects that have a `destroy` method. Those that nothing else here refers to are
    // created in place and need no field.
    const members = [
      tray,
      this._trayManager,
      notifications,
      DesktopFcmPushReceiver.create({ messages, storage, manager: notifications.manager, serviceOrigin }),
      DesktopAuthMain.create({ auth, messages, bringToFront: () => this.show() }),
      DesktopAbServiceMain.create(abService, messages),
      syncMain,
      this._syncAppActivityManager,
      DesktopTimeTrackerMain.create({ shell, auth, getAppWindow: () => this._appWindow }),
      this._preferencesModal,
      newTaskModal,
      this._unsavedChangesGuard,
    ];
    for (const member of members) this._cleanup.add(() => member.destroy());
    // Must come last: it uses the tray manager, the activity manager and the preferences window
    // assigned above, and it handles a page that has already crashed at once.
    this._connectMainWindow();
  }

  /** Shows and focuses the main window. */
  show(): void {
    // The tray, notifications and sign-in hold callbacks to this method and may call it after
    // `destroy`.
    if (this._cleanup.signal.aborted) return;
    // Without its window the application has nothing to show, so it quits instead.
    if (this._appWindow.isDestroyed) {
      this._options.shell.app.quit();
      return;
    }
    // A page that `_handleCrash` has left unloaded after a repeated crash gets its next attempt
    // here.
    if (this._appWindow.isPageCrashed) this._appWindow.load(DesktopConfig.DESKTOP_URI);
    this._appWindow.show();
    this._appWindow.focus();
  }

  /** Resolves to false if changes can't be saved and the user doesn't want to lose them. */
  async mayQuit(): Promise<boolean> {
    // The guard is consulted only while the window and its page are alive. In the other cases the
    // answer is true at once.
    const { isDestroyed, isPageCrashed } = this._appWindow;
    return isDestroyed || isPageCrashed || this._unsavedChangesGuard.mayQuit();
  }

  isAppWindowDestroyed(): boolean {
    return this._appWindow.isDestroyed;
  }

  destroy(): void {
    // The cleanup comes first, so the close guard is already removed when the window is asked to
    // close.
    this._cleanup.run();
    this._appWindow.close();
  }

  /** Sends a deep link to the main window's page and shows the window. */
  private _handleDeepLinkActionPush(action: DeepLinkAction): void {
    if (this._cleanup.signal.aborted || this._appWindow.isDestroyed) return;
    this._appWindow.send(DesktopIpcAction.DEEP_LINK, action);
    this.show();
  }

  /** A hidden window's page is reloaded too, because it schedules the reminders of calendar events. */
  private _handleCrash(): void {
    // Uses a monotonic clock, so changing the system time has no effect. Example: after crashes at
    // 10,000 and 50,000 ms, the second counts as repeated, as only 40,000 ms have passed, and the
    // page stays unloaded. A crash at 120,000 ms comes 70,000 ms later and reloads it.
    const isRepeated = performance.now() - this._lastCrashTime < CRASH_LOOP_TIME;
    // Set for repeated crashes too, so the time always runs from the latest crash and not from the
    // latest reload.
    this._lastCrashTime = performance.now();
    logError("The main window's page has crashed", 'DesktopApplication');
    // After a repeated crash, the user decides when to try again, by opening the window.
    if (!isRepeated) this._appWindow.load(DesktopConfig.DESKTOP_URI);
  }

  private _connectMainWindow(): void {
    const { shell, storage, sharedGlobalsRef } = this._options;
    const window = this._appWindow;
    // Passed as a function so that the guard can read the current flag and not its value at the
    // start.
    this._cleanup.add(installCloseGuard(window, () => sharedGlobalsRef.allowCloseWindowByVersionUpdate));
    const menuActions = { onPreferencesClick: () => this._preferencesModal.toggle() };
    // On macOS the menu bar belongs to the application, on other platforms to the window.
    if (shell.platform === 'darwin') shell.setApplicationMenu(createDesktopMacOsMenuBar(menuActions));
    else window.setMenu(createDesktopWindowsMenuBar(menuActions));
    window.on('crashed', () => this._handleCrash());
    // It may have crashed while the records were loading.
    if (window.isPageCrashed) this._handleCrash();
    // Focus is tracked only from here on, when the page can be shown.
    window.on('ready-to-show', () => {
      for (const listener of [this._trayManager, this._syncAppActivityManager]) {
        this._cleanup.add(window.on('focus', () => listener.setAppWindowDidFocus()));
        this._cleanup.add(window.on('blur', () => listener.setAppWindowDidBlur()));
        // A window that already has the focus sends no further event, so its state is passed on
        // directly.
        if (window.isFocused) listener.setAppWindowDidFocus();
      }
      // After a hidden start, the window stays out of sight until something calls `show`, such as
      // the tray or a notification.
      if (getStartupMode(storage) !== 'hidden') this.show();
    });
  }
}

/**
 * Windows can be created only once the shell is ready. For a local service, loopback access is
 * allowed before the window exists, so its page can't load too early. The theme is undefined if no
 * user details or settings are known.
 */
async function openMainWindow(options: ApplicationOptions, auth: AuthDesktop): Promise<ShellWindow> {
  const { shell, serviceOrigin } = options;
  await shell.app.whenReady();
  if (isServiceLocal(serviceOrigin)) await shell.pages.allowLoopback();
  return createApplicationWindow(shell, auth.getUserDetails()?.webConfig?.theme);
}
