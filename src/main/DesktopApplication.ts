import { Cleanup } from '../base/Cleanup';
import type { I18nLocaleLoader } from '../i18n/I18nLocaleLoader';
import { isMacStore } from '../model/PlatformConfig';
import type { DesktopShell, ShellWindow } from '../platform/DesktopShell';
import { AbService } from './abservice/AbService';
import { DesktopAbServiceMain } from './abservice/DesktopAbServiceMain';
import { AuthDesktop } from './auth/AuthDesktop';
import { DesktopAuthMain } from './auth/DesktopAuthMain';
import { unavailableProviders } from './auth/unavailableProviders';
import { NotificationMute } from './notifications/NotificationMute';
import type { DesktopStorageMain } from './storage/DesktopStorageMain';
import { DESKTOP_STARTUP_MODE_LS } from './storage/storeKeys';
import { DesktopSyncMain } from './sync/DesktopSyncMain';
import { SyncDesktop } from './sync/SyncDesktop';
import { SyncDesktopAppActivityManager } from './sync/SyncDesktopAppActivityManager';
import { createApplicationWindow } from './windows/createApplicationWindow';
import { installCloseGuard } from './windows/installCloseGuard';

export interface ApplicationOptions {
  shell: DesktopShell;
  storage: DesktopStorageMain;
  i18nLocaleLoader: I18nLocaleLoader;
  serviceOrigin: string;
  /** Holds the records between two starts. */
  dataFolder: string;
}

/** Owns everything of the main process that lives as long as the application. */
export class DesktopApplication {
  static async create(options: ApplicationOptions): Promise<DesktopApplication> {
    const { shell, storage, i18nLocaleLoader } = options;
    const abService = new AbService(storage);
    const auth = new AuthDesktop({
      abService,
      storage,
      i18nLocaleLoader,
      shell,
      providers: unavailableProviders,
      isMacStoreBuild: isMacStore(),
    });
    const application = new DesktopApplication(options, abService, auth);
    await application._openMainWindow();
    return application;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _syncAppActivityManager: SyncDesktopAppActivityManager;
  private _appWindow: ShellWindow | undefined;

  /** Every handler stands before the first page can ask. */
  constructor(
    private readonly _options: ApplicationOptions,
    abService: AbService,
    private readonly _auth: AuthDesktop,
  ) {
    const { shell, storage, serviceOrigin, dataFolder } = _options;
    const { messages } = shell;
    const sync = SyncDesktop.create({
      auth: _auth,
      getClientId: () => storage.getClientId(),
      serviceOrigin,
      dataFolder,
    });
    this._cleanup.add(() => sync.destroy());
    this._cleanup.add(_auth.addLogoutPreparation(() => sync.sendUnsent()));
    this._syncAppActivityManager = SyncDesktopAppActivityManager.create(sync, shell.power);
    const faces = [
      NotificationMute.create(messages),
      DesktopAuthMain.create({ auth: _auth, messages, bringToFront: () => this.show() }),
      DesktopAbServiceMain.create(abService, messages),
      DesktopSyncMain.create(sync, _auth, messages),
      this._syncAppActivityManager,
    ];
    for (const face of faces) this._cleanup.add(() => face.destroy());
  }

  /** Brings the main window forward. */
  show(): void {
    if (this._cleanup.signal.aborted) return;
    if (!this._appWindow || this._appWindow.isDestroyed) {
      this._options.shell.app.quit();
      return;
    }
    this._appWindow.show();
    this._appWindow.focus();
  }

  destroy(): void {
    this._appWindow?.close();
    this._cleanup.run();
  }

  private async _openMainWindow(): Promise<void> {
    const { shell, storage } = this._options;
    const window = await createApplicationWindow(shell, this._auth.getUserDetails()?.webConfig?.theme);
    this._appWindow = window;
    this._cleanup.add(installCloseGuard(window));
    window.on('ready-to-show', () => {
      if (storage.getItem(DESKTOP_STARTUP_MODE_LS) !== 'hidden') this.show();
      window.on('focus', () => this._syncAppActivityManager.setAppWindowDidFocus());
      window.on('blur', () => this._syncAppActivityManager.setAppWindowDidBlur());
    });
  }
}
