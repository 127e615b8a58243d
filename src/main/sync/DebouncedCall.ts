/**
 * Debounces a function: it runs once, `wait` milliseconds after the last call, with that call's arguments.
 */
export class DebouncedCall<Parameters extends unknown[]> {
  private _timer: NodeJS.Timeout | undefined;
  private _pending: Parameters | undefined;

  constructor(
    private readonly _run: (...parameters: Parameters) => void,
    private readonly _wait: number,
  ) {}

  call(...parameters: Parameters): void {
    this.cancel();
    this._pending = parameters;
    this._timer = setTimeout(() => this.flush(), this._wait);
  }

  cancel(): void {
    clearTimeout(this._timer);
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
