import { useState } from 'react';
import { useBeforeLeave } from './useBeforeLeave';

class PendingWrite {
  private _write: (() => void) | undefined;
  private _timer: ReturnType<typeof setTimeout> | undefined;

  /** Takes the place of the one that waits. `delay` is in milliseconds. */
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

/** Holds back one write for a pause or an animation. It is made at once when the component or the page goes. */
export function usePendingWrite(): PendingWrite {
  const [pending] = useState(() => new PendingWrite());
  useBeforeLeave(() => pending.flush());
  return pending;
}
