import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import type { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import { createPageWindow } from '../windows/createPageWindow';
import { NEW_TASK_WINDOW_SIZE } from './NEW_TASK_WINDOW_SIZE';

/** In milliseconds. It is only reached if the page fails or the computer is very busy. */
const FORM_TIMEOUT = 5000;

/**
 * Shows and hides the new-task window. It only appears once its form has the focus, because typing would be lost before
 * that. Where each new window is displayed at once, this one is created on first use, and otherwise by `prepare`.
 */
export class NewTaskWindowContainer {
  static create(shell: DesktopShell, getTheme: () => UserSettingsTheme | undefined): NewTaskWindowContainer {
    const container = new NewTaskWindowContainer(shell, getTheme);
    container._cleanup.add(
      shell.messages.onSend(DesktopIpcAction.CLOSE, (sender) => {
        if (sender === container._window) container.close();
      }),
    );
    container._cleanup.add(
      shell.messages.onSend(DesktopIpcAction.NEW_TASK_MODAL_READY, (sender) => {
        if (sender === container._window) container._show(sender);
      }),
    );
    shell
      .canCreateHiddenWindows()
      .then((canStartHidden) => {
        container._canStartHidden = canStartHidden;
      })
      .catch(logError.bound('NewTaskWindowContainer.create()'));
    return container;
  }

  private readonly _cleanup = new Cleanup();
  private _window: ShellWindow | undefined;
  private _isCreating = false;
  private _isPageLoaded = false;
  private _isOpen = false;
  private _canStartHidden = false;
  private _formTimer: NodeJS.Timeout | undefined;

  constructor(
    private readonly _shell: DesktopShell,
    private readonly _getTheme: () => UserSettingsTheme | undefined,
  ) {}

  open(): void {
    if (this._isOpen || this._cleanup.signal.aborted) return;
    this._isOpen = true;
    const windows = this._shell.getWindows();
    // While another application is active, macOS would otherwise bring the main window forward as well.
    if (!windows.some(({ isMinimized, isFocused }) => isMinimized || isFocused)) this._setDockVisible(false);
    if (this._window) this._requestForm(this._window);
    else this.prepare();
  }

  /** Creates the window if there is none. */
  prepare(): void {
    if (this._window || this._isCreating || this._cleanup.signal.aborted) return;
    this._createWindow().catch((error) => this._handleCreateError(error));
  }

  close(): void {
    if (!this._isOpen) return;
    this._isOpen = false;
    clearTimeout(this._formTimer);
    this._window?.hide();
    this._setDockVisible(true);
    this._shell.messages.broadcast(DesktopIpcAction.NEW_TASK_MODAL_HIDE);
  }

  toggle(): void {
    if (this._isOpen) this.close();
    else this.open();
  }

  destroy(): void {
    this._cleanup.run();
  }

  /** Resets the state so that the next `open` tries again. */
  private _handleCreateError(error: unknown): void {
    logError(error, 'NewTaskWindowContainer#open()');
    this._isCreating = false;
    this.close();
  }

  /** The page responds with "ready", which shows the window. */
  private _requestForm(window: ShellWindow): void {
    if (!this._isPageLoaded) return;
    this._formTimer = setTimeout(() => this._show(window), FORM_TIMEOUT);
    this._shell.messages.broadcast(DesktopIpcAction.NEW_TASK_MODAL_SHOW);
  }

  private _show(window: ShellWindow): void {
    clearTimeout(this._formTimer);
    if (!this._isOpen) return;
    window.show();
    window.focus();
  }

  private _setDockVisible(isVisible: boolean): void {
    if (this._shell.platform === 'darwin') this._shell.setDockVisible(isVisible);
  }

  private async _createWindow(): Promise<void> {
    this._isCreating = true;
    const window = await createPageWindow(this._shell, this._getTheme(), {
      url: DesktopConfig.DESKTOP_NEW_TASK_MODAL_URI,
      title: 'Velmo - Add new task',
      ...NEW_TASK_WINDOW_SIZE,
      isShown: !this._canStartHidden,
      isResizable: false,
      isAlwaysOnTop: true,
      isFrameless: true,
      isOnAllWorkspaces: true,
      // On Windows, a transparent window has no shadow.
      isTransparent: this._shell.platform !== 'win32',
    });
    this._isCreating = false;
    this._window = window;
    this._cleanup.add(() => window.destroy());

    window.on('close', (event) => {
      event.preventDefault();
      this.close();
    });
    // The user can restore the window from the taskbar.
    window.on('show', () => this.open());
    // The next `open` creates a new window.
    window.on('crashed', () => window.destroy());
    window.on('closed', () => {
      this._window = undefined;
      this._isPageLoaded = false;
      this.close();
    });
    window.on('ready-to-show', () => {
      window.on('blur', () => this.close());
      this._isPageLoaded = true;
      if (this._isOpen) this._requestForm(window);
    });
    if (!this._isOpen) window.hide();
  }
}
