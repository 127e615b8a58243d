/** What the sync engine needs of the account session. */
export interface SyncSession {
  getAuthToken(): string | null;
  isLoggedIn(): boolean;
  getUserDetails(): { readonly id: string } | null;
  subscribe(event: 'loggedIn' | 'loggedOut', listener: () => void): () => void;
  /** Called when the service refuses the token. */
  logout(): Promise<void>;
}
