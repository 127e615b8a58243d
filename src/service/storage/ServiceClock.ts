/** The one clock of all writes: no two moments are the same, and none lies before an earlier one. */
export class ServiceClock {
  /** Added to the system's time. */
  private _shift = 0;

  constructor(private _last: number) {}

  get last(): number {
    return this._last;
  }

  now(): number {
    return Date.now() + this._shift;
  }

  /** A moment for one write. */
  next(): number {
    this._last = Math.max(this.now(), this._last + 1);
    return this._last;
  }

  /** Goes on from another moment; an earlier one slows it down to a step at a time. */
  moveTo(time: number): void {
    this._shift = time - Date.now();
  }
}
