import { createAsap } from './createAsap';

type Listener = (event: never) => void;

interface PendingEmission {
  asapId: number;
  run: () => void;
}

/**
 * A typed event emitter. `Events` maps each event name to its payload. Errors are not caught, so a listener
 * that throws prevents the remaining listeners from being called.
 */
export class SyncEventEmitter<Events extends object> {
  private readonly _listeners = new Map<keyof Events, Set<Listener>>();
  private readonly _asap = createAsap();
  private _pending: PendingEmission[] = [];

  on<Name extends keyof Events>(name: Name, listener: (event: Events[Name]) => void): void {
    const listeners = this._listeners.get(name);
    if (listeners) listeners.add(listener);
    else this._listeners.set(name, new Set([listener]));
  }

  /** Without `listener`, removes all listeners of the event. Without `name`, removes those of all events. */
  off<Name extends keyof Events>(name?: Name, listener?: (event: Events[Name]) => void): void {
    if (name === undefined) {
      this._listeners.clear();
      return;
    }
    const listeners = this._listeners.get(name);
    if (!listeners) return;
    if (listener) listeners.delete(listener);
    else listeners.clear();
    if (listeners.size === 0) this._listeners.delete(name);
  }

  countListeners(name: keyof Events): number {
    return this._listeners.get(name)?.size ?? 0;
  }

  emit<Name extends keyof Events>(name: Name, event: Events[Name]): void {
    for (const listener of this._listeners.get(name) ?? []) {
      (listener as (event: Events[Name]) => void)(event);
    }
  }

  /** Emits in a microtask, after all synchronous emits of the current turn. */
  emitAsap<Name extends keyof Events>(name: Name, event: Events[Name]): void {
    const emission: PendingEmission = {
      asapId: 0,
      run: () => {
        this._pending = this._pending.filter((other) => other !== emission);
        this.emit(name, event);
      },
    };
    emission.asapId = this._asap.setNextMicroTask(emission.run);
    this._pending.push(emission);
  }

  /** Immediately emits the events queued by `emitAsap`, newest first. */
  flushAsap(): void {
    try {
      for (let last = this._pending.pop(); last; last = this._pending.pop()) {
        this._asap.clearNextMicroTask(last.asapId);
        last.run();
      }
    } finally {
      this._pending = [];
    }
  }
}
