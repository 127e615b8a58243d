import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import type { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import { createPageWindow } from '../windows/createPageWindow';
import { NEW_TASK_WINDOW_SIZE } from './NEW_TASK_WINDOW_SIZE';

/**
 * Shows and hides the new-task window. The window is created on first use, because its page holds another
 * copy of all records and Chromium cannot open a window invisibly.
 */
export class NewTaskWindowContainer {
  static create(shell: DesktopShell, getTheme: () => UserSettingsTheme | undefined): NewTaskWindowContainer {
    const container = new NewTaskWindowContainer(shell, getTheme);
    container._cleanup.add(
      shell.messages.onSend(DesktopIpcAction.CLOSE, (sender) => {
        if (sender === container._window) container.close();
      }),
    );
    return container;
  }

  private readonly _cleanup = new Cleanup();
  private _window: ShellWindow | undefined;
  private _isCreating = false;
  private _isOpen = false;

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
    if (this._window) this._show(this._window);
    else if (!this._isCreating) this._createWindow().catch((error) => this._handleCreateError(error));
  }

  close(): void {
    if (!this._isOpen) return;
    this._isOpen = false;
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

  private _show(window: ShellWindow): void {
    this._shell.messages.broadcast(DesktopIpcAction.NEW_TASK_MODAL_SHOW);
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
      this.close();
    });
    window.on('ready-to-show', () => {
      window.on('blur', () => this.close());
      if (this._isOpen) this._show(window);
    });
    if (!this._isOpen) window.hide();
  }
}
