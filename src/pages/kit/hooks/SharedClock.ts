/** Milliseconds for which a reading is reused, so that rows rendered in sequence get the same time. */
const MAX_AGE_MS = 1000;

/** How late the listeners may hear that the computer has slept, in milliseconds. */
const MAX_DELAY_AFTER_SLEEP_MS = 5000;

type Listener = (now: number) => void;

/** Provides a single current time, so that all components of a page display and sort consistently. */
export class SharedClock {
  private _now = 0;
  private readonly _tickers = new Map<number, { listeners: Set<Listener>; stop: () => void }>();

  /** The most recent reading, in epoch milliseconds. */
  get now(): number {
    return this._now;
  }

  refresh(): number {
    const now = Date.now();
    // The difference is negative if the system clock was set back.
    if (Math.abs(now - this._now) >= MAX_AGE_MS) this._now = now;
    return this._now;
  }

  /** Listeners with the same interval share one timer and are notified together. */
  subscribe(interval: number, listener: Listener): () => void {
    const ticker = this._tickers.get(interval) ?? this._startTicker(interval);
    ticker.listeners.add(listener);
    return () => {
      ticker.listeners.delete(listener);
      if (ticker.listeners.size > 0) return;
      ticker.stop();
      this._tickers.delete(interval);
    };
  }

  private _startTicker(interval: number) {
    const listeners = new Set<Listener>();
    const checks = Math.ceil(interval / MAX_DELAY_AFTER_SLEEP_MS);
    let checksLeft = checks;
    let lastTime = Date.now();
    const timer = setInterval(() => {
      checksLeft--;
      // Timers stand still while the computer sleeps. Without the second condition, a window would still show yesterday
      // for up to a minute in the morning.
      if (checksLeft > 0 && Math.abs(Date.now() - lastTime) < interval) return;
      checksLeft = checks;
      lastTime = Date.now();
      const now = this.refresh();
      for (const listener of listeners) listener(now);
    }, interval / checks);
    const ticker = { listeners, stop: () => clearInterval(timer) };
    this._tickers.set(interval, ticker);
    return ticker;
  }
}
