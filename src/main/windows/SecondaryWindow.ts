import { logError } from '../../base/logError';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import { onceRendered } from './onceRendered';

type Shell = Pick<DesktopShell, 'messages'>;

interface Options {
  /** Whether the window gets the focus when it appears. Defaults to true. */
  takesFocus?: boolean;
  /** Called when the window ends for any reason other than `close` or `destroy`. */
  onClosed?(): void;
}

/**
 * One opening of a window that is shown when its page has rendered and destroyed when it is closed. Creating a
 * window is asynchronous, so this object stands for it from the start and can be closed before it exists.
 */
export class SecondaryWindow {
  static create(shell: Shell, creating: Promise<ShellWindow>, options: Options = {}): SecondaryWindow {
    const secondary = new SecondaryWindow(options);
    creating.then(
      (window) => secondary._adopt(shell, window),
      (error) => {
        logError(error, 'SecondaryWindow.create()');
        secondary._handleClosed();
      },
    );
    return secondary;
  }

  private _window: ShellWindow | undefined;
  private _isClosed = false;

  constructor(private readonly _options: Options) {}

  get isClosed(): boolean {
    return this._isClosed;
  }

  get isFocused(): boolean {
    return this._window?.isFocused ?? false;
  }

  /** Does nothing while the page is still loading. */
  raise(): void {
    if (!this._window?.isVisible) return;
    // `show` restores a minimised window.
    this._window.show();
    this._window.focus();
  }

  close(): void {
    this._isClosed = true;
    this._window?.close();
  }

  destroy(): void {
    this._isClosed = true;
    this._window?.destroy();
  }

  private _adopt(shell: Shell, window: ShellWindow): void {
    if (this._isClosed) {
      window.destroy();
      return;
    }
    this._window = window;
    onceRendered(shell, window, () => {
      window.show();
      if (this._options.takesFocus !== false) window.focus();
    });
    window.on('crashed', () => window.destroy());
    window.on('closed', () => this._handleClosed());
  }

  private _handleClosed(): void {
    if (this._isClosed) return;
    this._isClosed = true;
    this._options.onClosed?.();
  }
}
