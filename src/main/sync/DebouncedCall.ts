/** Runs a function once, a while after the last of many calls, with the arguments of that call. */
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

  /** Runs at once what is pending. */
  flush(): void {
    const pending = this._pending;
    // Before the run, which may call again.
    this.cancel();
    if (pending) this._run(...pending);
  }
}
