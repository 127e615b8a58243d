/** A list that draws its rows one after the other must not give each another time. */
const FRESH_FOR = 1000;

type Listener = (now: number) => void;

/** Hands out one current time, so that everything on a page shows and sorts by the same. */
export class SharedClock {
  private _now = 0;
  private readonly _tickers = new Map<number, { listeners: Set<Listener>; stop: () => void }>();

  /** The time last taken, in milliseconds. */
  get now(): number {
    return this._now;
  }

  refresh(): number {
    const now = Date.now();
    // The system's clock can also be set back.
    if (Math.abs(now - this._now) >= FRESH_FOR) this._now = now;
    return this._now;
  }

  /** Everyone with the same interval hears of the new time at once. */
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
    const timer = setInterval(() => {
      const now = this.refresh();
      for (const listener of listeners) listener(now);
    }, interval);
    const ticker = { listeners, stop: () => clearInterval(timer) };
    this._tickers.set(interval, ticker);
    return ticker;
  }
}
