/*
 * Lets pages show, close and act on a small tracker window through three IPC messages. A show
 * request creates the page window hidden and hands it to `SecondaryWindow`, and the result is kept
 * for later close requests. Opening a card bypasses that window and goes to the main window as a
 * deep link. Payloads arrive as `unknown`, so each handler checks its own before acting on it.
 */
import { Cleanup } from '../../base/Cleanup';
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import type { AuthDesktop } from '../auth/AuthDesktop';
import { createPageWindow } from '../windows/createPageWindow';
import { SecondaryWindow } from '../windows/SecondaryWindow';
import { TIME_TRACKER_WINDOW_SIZE } from './TIME_TRACKER_WINDOW_SIZE';

interface Options {
  shell: DesktopShell;
  auth: Pick<AuthDesktop, 'getUserDetails'>;
  getAppWindow(): ShellWindow | undefined;
}

/** Opens and closes the small window that shows the running time tracker, at the request of the pages. */
export class DesktopTimeTrackerMain {
  static create(options: Options): DesktopTimeTrackerMain {
    const tracker = new DesktopTimeTrackerMain(options);
    const { messages } = options.shell;
    const { _cleanup: cleanup } = tracker;
    // Reads `_window` when the cleanup runs, so it also covers a window opened long after this
    // registration.
    cleanup.add(() => tracker._window?.destroy());
    cleanup.add(messages.onSend(DesktopIpcAction.TIME_TRACKER_SHOW, (_, running) => tracker._show(running)));
    cleanup.add(messages.onSend(DesktopIpcAction.TIME_TRACKER_CLOSE, (_, force) => tracker._close(force)));
    cleanup.add(messages.onSend(DesktopIpcAction.TIME_TRACKER_OPEN_CARD, (_, id) => tracker._openCard(id)));
    return tracker;
  }

  private readonly _cleanup = new Cleanup();
  private _window: SecondaryWindow | undefined;

  constructor(private readonly _options: Options) {}

  destroy(): void {
    this._cleanup.run();
  }

  /** A window that is already open keeps its card. */
  private _show(running: unknown): void {
    const { cardId, startTime } = (running ?? {}) as Record<string, unknown>;
    // A null or missing payload has become an empty object above, so it ends here instead of
    // throwing.
    if (typeof cardId !== 'string' || typeof startTime !== 'number') return;
    // `_window` is not reset when the window closes, so its presence alone doesn't mean that one
    // is open.
    if (this._window && !this._window.isClosed) return;

    const { shell, auth, getAppWindow } = this._options;
    // On a display of 1920 by 1080, x is 1920 - 360 - 64 = 1496 and y is 1080 - 260 - 96 = 724.
    const { width, height, fromRight, fromBottom } = TIME_TRACKER_WINDOW_SIZE;
    const display = shell.screen.displayAtPointer();
    const query = new URLSearchParams({ cardId, startTime: String(startTime) });
    // The user goes on in the main window, which learns of other members' changes late while it isn't focused.
    const takesFocus = false;
    const creating = createPageWindow(shell, auth.getUserDetails()?.webConfig?.theme, {
      url: `${DesktopConfig.DESKTOP_TIME_TRACKER_MODAL_URI}?${query}`,
      title: 'Velmo - Time tracker',
      width,
      height,
      x: display.width - width - fromRight,
      y: display.height - height - fromBottom,
      isShown: false,
      isAlwaysOnTop: true,
      isFrameless: true,
      takesFocus,
    });
    this._window = SecondaryWindow.create(shell, creating, {
      takesFocus,
      // Looks up the main window at closing time, as it may be gone or replaced by then.
      onClosed: () => getAppWindow()?.send(DesktopIpcAction.TIME_TRACKER_CLOSED),
    });
  }

  private _close(force: unknown): void {
    // Only the exact value true destroys the window; any other payload takes the ordinary close.
    if (force === true) this._window?.destroy();
    else this._window?.close();
  }

  /** A hidden main window stays hidden, but its page still opens the card. */
  private _openCard(cardId: unknown): void {
    const appWindow = this._options.getAppWindow();
    if (!appWindow || typeof cardId !== 'string') return;
    if (appWindow.isVisible) appWindow.focus();
    appWindow.send(
      DesktopIpcAction.DEEP_LINK,
      new Map(Object.entries({ action: 'opencard', cardid: cardId })),
    );
  }
}
