/*
 * Keeps a set of listeners for each event name, and calls them in the order they were added.
 */
import type { Unsubscribe } from './DesktopShell';

type Listener = (...parameters: never[]) => void;

/** A minimal event emitter for the shell's objects. */
export class EventListeners {
  private readonly _listeners = new Map<string, Set<Listener>>();

  on(event: string, listener: Listener): Unsubscribe {
    const listeners = this._listeners.get(event) ?? new Set();
    // Adding the same function twice for an event registers it once.
    this._listeners.set(event, listeners.add(listener));
    return () => listeners.delete(listener);
  }

  emit(event: string, ...parameters: unknown[]): void {
    // Iterates over a copy, so listeners added during the call wait for the next event.
    for (const listener of [...(this._listeners.get(event) ?? [])]) listener(...(parameters as never[]));
  }

  clear(): void {
    this._listeners.clear();
  }
}
