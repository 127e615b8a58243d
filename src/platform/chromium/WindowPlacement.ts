import { setTimeout as wait } from 'node:timers/promises';
import type { Rectangle, Size, WindowOptions } from '../DesktopShell';
import type { DevToolsPipe, ProtocolObject } from './DevToolsPipe';
import type { NativeWindowLink } from './NativeWindowLink';

/** A position outside every display. */
const HIDDEN_POSITION = { left: -32_000, top: -32_000 };

/** In milliseconds. Window managers change a window's state asynchronously, so the state is polled. */
const POLL_INTERVAL = 25;
const WINDOW_STATE_TIMEOUT = 3000;

/**
 * Manages a window's bounds and visibility. Chromium cannot hide a window, so the system is asked to. Failing
 * that, the window is minimised, which also lets the user restore it, or else it is moved off screen.
 */
export class WindowPlacement {
  private _bounds: Partial<Rectangle> & Size;
  private _windowId: Promise<number> | undefined;
  /** Changes run one after another, because `hide` must read the bounds before anything moves the window. */
  private _lastChange: Promise<unknown> = Promise.resolve();
  private _isOffScreen = false;
  private _isNativelyHidden = false;
  private _wasMaximized = false;

  constructor(
    options: WindowOptions,
    private _isHidden: boolean,
    private readonly _pipe: DevToolsPipe,
    private readonly _link: NativeWindowLink,
    private readonly _isHeadless: boolean,
    private readonly _getWorkArea: () => Rectangle,
  ) {
    const { x, y, width, height } = options;
    this._bounds = { width, height, ...(x !== undefined && { x }), ...(y !== undefined && { y }) };
  }

  get isHidden(): boolean {
    return this._isHidden;
  }

  /** Called when Chromium has opened the window. Applies the requested bounds and visibility. */
  attach(targetId: string): void {
    this._windowId = this._pipe
      .send('Browser.getWindowForTarget', { targetId })
      .then(({ windowId }) => windowId as number);
    this._change(() => this._set(this._getShownBounds()));
    if (this._isHidden) this._change(() => this._hideWindow());
  }

  /** Corrects bounds that were based on cached display settings, once the page has reported the real ones. */
  fitIntoWorkArea(): void {
    const workArea = this._getWorkArea();
    this.setBounds({
      width: Math.min(this._bounds.width, workArea.width),
      height: Math.min(this._bounds.height, workArea.height),
    });
  }

  getBounds(): Rectangle {
    const { width, height } = this._bounds;
    const workArea = this._getWorkArea();
    return {
      x: workArea.x + Math.max(0, Math.round((workArea.width - width) / 2)),
      y: workArea.y + Math.max(0, Math.round((workArea.height - height) / 2)),
      ...this._bounds,
    };
  }

  setBounds(bounds: Partial<Rectangle>): void {
    this._bounds = { ...this._bounds, ...bounds };
    if (!this._isHidden) this._change(() => this._set(this._getShownBounds()));
  }

  /** Also restores a window that the user has minimised. */
  show(): void {
    this._isHidden = false;
    this._change(async () => {
      await this._undoNativeHide();
      if ((await this._get()).windowState === 'minimized') {
        await this._set({ windowState: 'normal' });
        if (this._wasMaximized) await this._set({ windowState: 'maximized' });
      }
      if (this._isOffScreen) await this._set(this._getShownBounds());
      this._isOffScreen = false;
      this._wasMaximized = false;
    });
  }

  hide(): void {
    if (this._isHidden) return;
    this._isHidden = true;
    this._change(async () => {
      const { windowState, left: x, top: y, width, height } = await this._get();
      if (windowState === 'normal') this._bounds = { x, y, width, height };
      this._wasMaximized = windowState === 'maximized';
      await this._hideWindow();
    });
  }

  /**
   * A window that was hidden by minimising it can come back without its page reporting that. Just after it has,
   * Chromium still reports it as minimised, so its state isn't asked for. One that is restored while it is being
   * minimised was moved off screen instead, and is minimised now.
   */
  hideAgain(): void {
    this._change(async () => {
      if (this._isHidden && !this._isNativelyHidden) await this._hideWindow();
    });
  }

  raise(): void {
    this._change(async () => {
      if (!this._isHidden) await this._link.raise();
    });
  }

  /**
   * Without a tray, a hidden window waits minimised in the taskbar. At start-up the window is often hidden before
   * the tray appears.
   */
  handleTrayChange(isDisplayed: boolean): void {
    if (isDisplayed) this.hideAgain();
    else {
      this._change(async () => {
        if (!this._isHidden || !this._isNativelyHidden) return;
        await this._undoNativeHide();
        await this._hideWindow();
      });
    }
  }

  /** Calls `onRestored` if the user has restored the hidden window from the taskbar. */
  checkRestored(onRestored: () => void): void {
    this._change(async () => {
      const { windowState } = await this._get();
      if (this._isHidden && !this._isNativelyHidden && windowState !== 'minimized') onRestored();
    });
  }

  minimize(): void {
    this._change(() => this._set({ windowState: 'minimized' }));
  }

  setFullScreen(isFullScreen: boolean): void {
    this._change(() => this._set({ windowState: isFullScreen ? 'fullscreen' : 'normal' }));
  }

  private async _undoNativeHide(): Promise<void> {
    if (!this._isNativelyHidden) return;
    await this._link.show();
    this._isNativelyHidden = false;
  }

  private async _hideWindow(): Promise<void> {
    await this._leaveFullScreen();
    this._isNativelyHidden = await this._link.hide();
    if (this._isNativelyHidden) return;
    // Headless Chromium stops painting a minimised window's page, so move the window off screen instead.
    if (!this._isHeadless && (await this._tryToMinimize())) return;
    this._isOffScreen = true;
    await this._set(HIDDEN_POSITION);
  }

  /**
   * Otherwise the window would later cover the whole screen, and Chromium couldn't minimise it. The user can enter
   * full screen without notice.
   */
  private async _leaveFullScreen(): Promise<void> {
    if ((await this._get()).windowState !== 'fullscreen') return;
    await this._set({ windowState: 'normal' });
    await this._waitForState((state) => state !== 'fullscreen');
  }

  private async _tryToMinimize(): Promise<boolean> {
    await this._set({ windowState: 'minimized' });
    return this._waitForState((state) => state === 'minimized');
  }

  private async _waitForState(isTargetState: (state: string) => boolean): Promise<boolean> {
    for (let waited = 0; waited < WINDOW_STATE_TIMEOUT; waited += POLL_INTERVAL) {
      if (isTargetState((await this._get()).windowState)) return true;
      await wait(POLL_INTERVAL);
    }
    return false;
  }

  private _getShownBounds(): object {
    const { x, y, width, height } = this.getBounds();
    return { left: x, top: y, width, height };
  }

  private async _get(): Promise<ProtocolObject> {
    return (await this._pipe.send('Browser.getWindowBounds', { windowId: await this._windowId })).bounds;
  }

  private async _set(bounds: object): Promise<void> {
    await this._pipe.send('Browser.setWindowBounds', { windowId: await this._windowId, bounds });
  }

  /** Does nothing before the window is attached, because `attach` applies the latest state. */
  private _change(run: () => Promise<void>): void {
    if (!this._windowId) return;
    // Errors are expected if the window has closed or its current state doesn't allow the change.
    this._lastChange = this._lastChange.then(run).catch(() => {});
  }
}
