/**
 * Debounces a function: it runs once, `wait` milliseconds after the last call, with that call's arguments.
 * Further calls postpone it by at most `maxWait` milliseconds from the first.
 */
export class DebouncedCall<Parameters extends unknown[]> {
  private _timer: NodeJS.Timeout | undefined;
  private _deadline: NodeJS.Timeout | undefined;
  private _pending: Parameters | undefined;

  constructor(
    private readonly _run: (...parameters: Parameters) => void,
    private readonly _wait: number,
    private readonly _maxWait?: number,
  ) {}

  call(...parameters: Parameters): void {
    if (!this._pending && this._maxWait !== undefined) {
      this._deadline = setTimeout(() => this.flush(), this._maxWait);
    }
    clearTimeout(this._timer);
    this._pending = parameters;
    this._timer = setTimeout(() => this.flush(), this._wait);
  }

  cancel(): void {
    clearTimeout(this._timer);
    clearTimeout(this._deadline);
    this._pending = undefined;
  }

  /** Runs the pending call immediately, if there is one. */
  flush(): void {
    const pending = this._pending;
    // Reset first, because the function may schedule another call.
    this.cancel();
    if (pending) this._run(...pending);
  }
}
