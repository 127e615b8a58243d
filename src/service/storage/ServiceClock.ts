/** The one clock of all writes: no two moments are the same, and none lies before an earlier one. */
export class ServiceClock {
  /** Added to the system's time. */
  private _shift = 0;

  constructor(private _last: number) {}

  get last(): number {
    return this._last;
  }

  next(): number {
    this._last = Math.max(Date.now() + this._shift, this._last + 1);
    return this._last;
  }

  /** Goes on from another moment; an earlier one slows it down to a step at a time. */
  moveTo(time: number): void {
    this._shift = time - Date.now();
  }
}
