import { Cleanup } from '../base/Cleanup';
import type { I18nLocaleLoader } from '../i18n/I18nLocaleLoader';
import type { DesktopShell, ShellWindow } from '../platform/DesktopShell';
import { NotificationMute } from './notifications/NotificationMute';
import type { DesktopStorageMain } from './storage/DesktopStorageMain';
import { DESKTOP_STARTUP_MODE_LS } from './storage/storeKeys';
import { createApplicationWindow } from './windows/createApplicationWindow';
import { installCloseGuard } from './windows/installCloseGuard';

export interface ApplicationOptions {
  shell: DesktopShell;
  storage: DesktopStorageMain;
  i18nLocaleLoader: I18nLocaleLoader;
  INITIALIZE_NOW: number;
}

/** Owns everything of the main process that lives as long as the application. */
export class DesktopApplication {
  static async create(options: ApplicationOptions): Promise<DesktopApplication> {
    const application = new DesktopApplication(options);
    await application._openMainWindow();
    return application;
  }

  private readonly _cleanup = new Cleanup();
  private _appWindow: ShellWindow | undefined;

  constructor(private readonly _options: ApplicationOptions) {
    // Every handler stands before the first page can ask.
    const mute = NotificationMute.create(_options.shell.messages);
    this._cleanup.add(() => mute.destroy());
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
    const window = await createApplicationWindow(shell, undefined);
    this._appWindow = window;
    this._cleanup.add(installCloseGuard(window));
    window.on('ready-to-show', () => {
      if (storage.getItem(DESKTOP_STARTUP_MODE_LS) !== 'hidden') this.show();
    });
  }
}
