/*
 * Keeps at most one open preferences window and lets a single toggle open, raise or close it. The
 * window is created on demand, and a new one replaces it once it has been closed.
 */
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { AuthDesktop } from '../auth/AuthDesktop';
import { createPageWindow } from '../windows/createPageWindow';
import { SecondaryWindow } from '../windows/SecondaryWindow';
import { getPreferencesWindowSize } from './getPreferencesWindowSize';

/** Manages the preferences window. */
export class DesktopPreferencesModal {
  /**
   * This stays set after the window closes, so toggle has to check isClosed as well as undefined.
   */
  private _window: SecondaryWindow | undefined;

  constructor(
    private readonly _shell: DesktopShell,
    private readonly _auth: Pick<AuthDesktop, 'getUserDetails'>,
  ) {}

  /** Opens the window, closes it if it has the focus, and otherwise brings it to the front. */
  toggle(): void {
    if (!this._window || this._window.isClosed) this._window = this._open();
    else if (this._window.isFocused) this._window.close();
    else this._window.raise();
  }

  destroy(): void {
    this._window?.destroy();
  }

  /**
   * The theme is read at each opening, so a reopened window gets the current one. It is undefined
   * while there are no user details.
   */
  private _open(): SecondaryWindow {
    return SecondaryWindow.create(
      this._shell,
      createPageWindow(this._shell, this._auth.getUserDetails()?.webConfig?.theme, {
        url: DesktopConfig.DESKTOP_PREFERENCES_MODAL_URI,
        title: 'Preferences',
        ...getPreferencesWindowSize(this._shell.platform),
        isShown: false,
        isResizable: false,
      }),
    );
  }
}
