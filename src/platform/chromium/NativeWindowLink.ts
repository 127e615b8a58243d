import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import type { DesktopFeatures } from '../native/DesktopFeatures';
import type { NativeWindow, WindowStyle } from '../native/NativeDesktop';
import type { DevToolsPipe } from './DevToolsPipe';

/** Connects a Chromium window to the system's window, which can be hidden, raised and styled. */
export class NativeWindowLink {
  private readonly _cleanup = new Cleanup();
  private readonly _claimed = new AbortController();
  private _window: Promise<NativeWindow | undefined> | undefined;

  /** Other windows can be opened again from the main window, but only the tray brings that one back. */
  constructor(
    private readonly _features: DesktopFeatures,
    private readonly _pipe: DevToolsPipe,
    private readonly _style: WindowStyle,
    private readonly _isMainWindow: boolean,
  ) {}

  /** Called before Chromium opens a window that is to start hidden, which the system may be able to ensure. */
  async prepareHidden(): Promise<void> {
    this._features.load();
    try {
      const windows = (await this._features.loaded)?.windows;
      const signal = AbortSignal.any([this._cleanup.signal, this._claimed.signal]);
      if (windows?.startNextHidden) windows.startNextHidden(await this._findBrowser(), signal);
    } catch (error) {
      logError(error, 'NativeWindowLink#prepareHidden()');
    }
  }

  /** Called when Chromium has opened the window. */
  attach(onTrayChange: (isDisplayed: boolean) => void): void {
    const features = this._features;
    if (this._isMainWindow) {
      this._cleanup.add(features.onTrayChange(() => onTrayChange(features.isTrayDisplayed)));
    } else features.load();
    this._window = this._claim().catch((error) => {
      if (!this._cleanup.signal.aborted) logError(error, 'NativeWindowLink#attach()');
      return undefined;
    });
  }

  /** Resolves to false if the system cannot hide the window or the user could not bring it back. */
  async hide(): Promise<boolean> {
    this._features.load();
    const window = await this._window;
    if (!window || (this._isMainWindow && !this._features.isTrayDisplayed)) return false;
    return window.hide().then(
      () => true,
      () => false,
    );
  }

  async show(): Promise<void> {
    await (await this._window)?.show();
  }

  async raise(): Promise<void> {
    // During start-up the window is new, and raising it later would take the focus from another program.
    if (this._features.isLoadStarted) await (await this._window)?.raise();
  }

  destroy(): void {
    this._cleanup.run();
  }

  private async _claim(): Promise<NativeWindow | undefined> {
    const windows = (await this._features.loaded)?.windows;
    if (!windows) return undefined;
    const window = await windows.claim(await this._findBrowser(), this._style, this._cleanup.signal);
    this._claimed.abort();
    return window;
  }

  private async _findBrowser(): Promise<number> {
    // The process that was spawned may only be a wrapper script.
    const { processInfo } = await this._pipe.send('SystemInfo.getProcessInfo');
    return processInfo.find(({ type }: { type: string }) => type === 'browser').id;
  }
}
