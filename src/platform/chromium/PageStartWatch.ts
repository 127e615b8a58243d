/**
 * The silence is counted in this many periods. Time in which the computer slept or the main process was busy, so that what
 * the page has sent is still unread, thus counts as a single period.
 */
const SILENT_PERIODS = 5;

/**
 * Notices that a page stays silent while it should be starting. Chromium can lose a message or a request without an error,
 * for example if its network process crashes at that moment. The page would then wait for ever, and the window would stay
 * empty.
 */
export class PageStartWatch {
  private _timer: NodeJS.Timeout | undefined;
  private _silentPeriods = 0;

  /**
   * `_timeout` is the number of milliseconds for which the page may be silent. `_isWaiting` returns whether it may be
   * silent for longer, because the main process isn't ready to respond.
   */
  constructor(
    private readonly _timeout: number,
    private readonly _isWaiting: () => boolean,
    private readonly _hasStarted: () => boolean,
  ) {}

  /** Replaces a running watch. `onFailure` is called at most once. */
  start(onFailure: () => void): void {
    this.stop();
    this._silentPeriods = 0;
    this._timer = setInterval(() => this._check(onFailure), this._timeout / SILENT_PERIODS).unref();
  }

  /** Called for everything that shows that the page is still starting. */
  noteActivity(): void {
    this._silentPeriods = 0;
  }

  stop(): void {
    clearInterval(this._timer);
  }

  private _check(onFailure: () => void): void {
    this._silentPeriods = this._isWaiting() ? 0 : this._silentPeriods + 1;
    const hasStarted = this._hasStarted();
    // The first period may have begun before the silence. A page that has started is soon left alone.
    if (this._silentPeriods <= (hasStarted ? 1 : SILENT_PERIODS)) return;
    this.stop();
    if (!hasStarted) onFailure();
  }
}
