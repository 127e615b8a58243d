import { useState } from 'react';
import { useBeforeLeave } from './useBeforeLeave';

class PendingWrite {
  private _write: (() => void) | undefined;
  private _timer: ReturnType<typeof setTimeout> | undefined;
  /** When the first of the writes was scheduled that have since replaced each other. */
  private _startTime: number | undefined;

  /**
   * Replaces any pending write. `delay` is in milliseconds. So is `maxDelay`, after which a write runs even if new
   * ones go on replacing it.
   */
  schedule(write: () => void, delay: number, maxDelay = Number.POSITIVE_INFINITY): void {
    clearTimeout(this._timer);
    const now = performance.now();
    this._startTime ??= now;
    this._write = write;
    this._timer = setTimeout(() => this.flush(), Math.min(delay, this._startTime + maxDelay - now));
  }

  cancel(): void {
    clearTimeout(this._timer);
    this._write = undefined;
    this._startTime = undefined;
  }

  flush(): void {
    const write = this._write;
    this.cancel();
    write?.();
  }
}

/**
 * Delays a single write, for example until typing pauses or an animation ends. A pending write runs
 * immediately on unmount and on page unload.
 */
export function usePendingWrite(): PendingWrite {
  const [pending] = useState(() => new PendingWrite());
  useBeforeLeave(() => pending.flush());
  return pending;
}
