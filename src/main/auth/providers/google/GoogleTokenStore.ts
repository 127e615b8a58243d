import { AUTH_DEFAULT_GOOGLE_SCOPES } from '../../../../model/config/thirdPartyServices';
import type { DesktopStorageMain } from '../../../storage/DesktopStorageMain';
import {
  GOOGLE_CONNECT_SCOPES_ESS_KEY,
  GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY,
} from '../../../storage/storeKeys';

/** In seconds. A token counts as expired this early, so that it doesn't expire while it is being used. */
const EXPIRY_MARGIN = 600;

export interface GoogleToken {
  access_token: string;
  id_token?: string | undefined;
  refresh_token?: string | undefined;
  /** The granted scopes, separated by spaces. */
  scope: string;
  token_type: string;
  /** In seconds since the epoch. */
  issued_at: number;
  /** In seconds. Without it, the token never expires. */
  expires_in?: string | undefined;
}

/** Keeps the Google account's token in the settings store, which encrypts it and hides it from pages. */
export class GoogleTokenStore {
  constructor(private readonly _storage: Pick<DesktopStorageMain, 'getItem' | 'setItem' | 'removeItem'>) {}

  getToken(): GoogleToken | undefined {
    const text = this._storage.getItem(GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY);
    return text === null ? undefined : { scope: '', ...JSON.parse(text) };
  }

  setToken(token: GoogleToken): void {
    this._storage.setItem(GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY, JSON.stringify(token));
  }

  isValid({ issued_at, expires_in }: GoogleToken): boolean {
    return expires_in === undefined || Date.now() / 1000 < issued_at + Number(expires_in) - EXPIRY_MARGIN;
  }

  /** Returns the scopes that the last sign-in asked for, separated by spaces. */
  getRequestedScope(): string {
    return this._storage.getItem(GOOGLE_CONNECT_SCOPES_ESS_KEY) ?? AUTH_DEFAULT_GOOGLE_SCOPES.join(' ');
  }

  setRequestedScope(scope: string): void {
    this._storage.setItem(GOOGLE_CONNECT_SCOPES_ESS_KEY, scope);
  }

  clear(): void {
    this._storage.removeItem(GOOGLE_CONNECT_SCOPES_ESS_KEY);
    this._storage.removeItem(GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY);
  }
}
