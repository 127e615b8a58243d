import { useState } from 'react';
import { useBeforeLeave } from './useBeforeLeave';

class PendingWrite {
  private _write: (() => void) | undefined;
  private _timer: ReturnType<typeof setTimeout> | undefined;

  /** Replaces any pending write. `delay` is in milliseconds. */
  schedule(write: () => void, delay: number): void {
    this.cancel();
    this._write = write;
    this._timer = setTimeout(() => this.flush(), delay);
  }

  cancel(): void {
    clearTimeout(this._timer);
    this._write = undefined;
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
