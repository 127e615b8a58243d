/*
 * Keeps a token in memory and announces its changes. Signing in and out both store the new token
 * before they emit, so a listener that reads the session during the event already finds the new
 * state. Being signed in means only that the token isn't null.
 */
import { createSingleEventEmitter } from '../../src/base/createSingleEventEmitter';
import type { SyncSession } from '../../src/main/sync/SyncSession';

/** A session that tests sign in and out directly. */
export class FakeSession implements SyncSession {
  private readonly _emitters = {
    loggedIn: createSingleEventEmitter(),
    loggedOut: createSingleEventEmitter(),
  };

  constructor(private _token: string | null) {}

  getAuthToken(): string | null {
    return this._token;
  }

  isLoggedIn(): boolean {
    return this._token !== null;
  }

  getUserDetails(): null {
    return null;
  }

  subscribe(event: 'loggedIn' | 'loggedOut', listener: () => void): () => void {
    return this._emitters[event].on(listener);
  }

  login(token: string): void {
    this._token = token;
    this._emitters.loggedIn.emit();
  }

  async logout(): Promise<void> {
    this._token = null;
    this._emitters.loggedOut.emit();
  }
}
