import { createContext } from 'react';

/** Returns false if nothing would be lost. Otherwise it asks the user, and calls `leave` if they agree. */
type LeaveGuard = (leave: () => void) => boolean;

/** Lets the open dialogs with unsaved input ask before a navigation removes them. */
export class LeaveGuards {
  private readonly _guards = new Set<LeaveGuard>();

  add(guard: LeaveGuard): () => void {
    this._guards.add(guard);
    return () => this._guards.delete(guard);
  }

  /** Calls `leave` now, or when the user has agreed to discard the input of each dialog, starting with the top one. */
  request(leave: () => void): void {
    const isAsking = [...this._guards].reverse().some((guard) => guard(() => this.request(leave)));
    if (!isAsking) leave();
  }
}

/** Without a provider, as in tests of a single dialog, navigations don't ask. */
export const LeaveGuardsContext = createContext<LeaveGuards | null>(null);
