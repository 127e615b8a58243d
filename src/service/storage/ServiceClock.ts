/** Provides unique, strictly increasing timestamps for all writes. */
export class ServiceClock {
  /** Milliseconds added to the system time. */
  private _offset = 0;

  constructor(private _last: number) {}

  get last(): number {
    return this._last;
  }

  now(): number {
    return Date.now() + this._offset;
  }

  /** Returns the timestamp for one write. */
  next(): number {
    this._last = Math.max(this.now(), this._last + 1);
    return this._last;
  }

  /**
   * Makes the clock continue from `time`. If that is before the last write, `next` advances by one
   * millisecond per call until the clock catches up.
   */
  moveTo(time: number): void {
    this._offset = time - Date.now();
  }
}
