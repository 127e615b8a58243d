import type { Rectangle, Size } from '../DesktopShell';
import type { DevToolsPipe } from './DevToolsPipe';

/** Where no display reaches. */
const HIDDEN_POSITION = { left: -32_000, top: -32_000 };

/**
 * Where a window lies. Chromium can't hide one: a hidden window is moved away, and minimised as well, because window
 * managers keep a corner of it in sight.
 */
export class WindowPlacement {
  private _bounds: Partial<Rectangle> & Size;
  private _windowId: Promise<number> | undefined;
  /** Each change waits for the one before: the place before hiding must be read before the window moves. */
  private _lastChange: Promise<unknown> = Promise.resolve();

  constructor(
    bounds: Partial<Rectangle> & Size,
    private _isAway: boolean,
    private readonly _pipe: DevToolsPipe,
    private readonly _isHeadless: boolean,
    private readonly _getWorkArea: () => Size,
  ) {
    this._bounds = bounds;
  }

  /** The window is there, wherever Chromium has put it. */
  attach(targetId: string): void {
    this._windowId = this._pipe
      .send('Browser.getWindowForTarget', { targetId })
      .then(({ windowId }) => windowId as number);
    this._change(() => (this._isAway ? this._getHidingSteps() : [this._getShownBounds()]));
  }

  getBounds(): Rectangle {
    const { width, height } = this._bounds;
    const workArea = this._getWorkArea();
    return {
      x: Math.max(0, Math.round((workArea.width - width) / 2)),
      y: Math.max(0, Math.round((workArea.height - height) / 2)),
      ...this._bounds,
    };
  }

  setBounds(bounds: Partial<Rectangle>): void {
    this._bounds = { ...this._bounds, ...bounds };
    if (!this._isAway) this._change(() => [this._getShownBounds()]);
  }

  show(): void {
    this._isAway = false;
    this._change(() => [{ windowState: 'normal' }, this._getShownBounds()]);
  }

  hide(): void {
    if (this._isAway) return;
    this._isAway = true;
    this._change(async (windowId) => {
      const { bounds } = await this._pipe.send('Browser.getWindowBounds', { windowId });
      if (bounds.windowState === 'normal') {
        this._bounds = { x: bounds.left, y: bounds.top, width: bounds.width, height: bounds.height };
      }
      return this._getHidingSteps();
    });
  }

  minimize(): void {
    this._change(() => [{ windowState: 'minimized' }]);
  }

  setFullScreen(isFullScreen: boolean): void {
    this._change(() => [{ windowState: isFullScreen ? 'fullscreen' : 'normal' }]);
  }

  private _getHidingSteps(): object[] {
    // Headless Chromium would no longer paint the page of a minimised window.
    return [HIDDEN_POSITION, ...(this._isHeadless ? [] : [{ windowState: 'minimized' }])];
  }

  private _getShownBounds(): object {
    const { x, y, width, height } = this.getBounds();
    return { left: x, top: y, width, height };
  }

  private _change(getSteps: (windowId: number) => object[] | Promise<object[]>): void {
    this._lastChange = this._lastChange
      .then(async () => {
        const windowId = await this._windowId;
        if (windowId === undefined) return;
        for (const bounds of await getSteps(windowId))
          this._pipe.tell('Browser.setWindowBounds', { windowId, bounds });
      })
      // The window has gone.
      .catch(() => {});
  }
}
