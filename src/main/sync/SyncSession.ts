/** The part of the auth session that the sync engine depends on. */
export interface SyncSession {
  getAuthToken(): string | null;
  isLoggedIn(): boolean;
  getUserDetails(): { readonly id: string } | null;
  subscribe(event: 'loggedIn' | 'loggedOut', listener: () => void): () => void;
  /** Called when the service rejects the token. */
  logout(): Promise<void>;
}
