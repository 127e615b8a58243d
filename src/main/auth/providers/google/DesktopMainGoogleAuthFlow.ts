import type { TokenEndpointResponse } from 'oauth4webapi';
import {
  AUTH_DEFAULT_GOOGLE_SCOPES,
  SETTINGS_GOOGLE_NATIVE_CLIENT_CUSTOM_SCHEME,
  SETTINGS_GOOGLE_NATIVE_CLIENT_ID,
} from '../../../../model/config/thirdPartyServices';
import { OpenIdClient } from '../oauth/OpenIdClient';
import { type SignInShell, waitForSchemeRedirect } from '../oauth/waitForSchemeRedirect';
import type { GoogleTokenStore } from './GoogleTokenStore';
import { areGoogleScopesIncluded, checkRequestedScopes } from './googleScopes';

/** Obtains Google access tokens. All instances share one account, because its state is in the token store. */
export class DesktopMainGoogleAuthFlow {
  private readonly _client = new OpenIdClient('google-oidc', SETTINGS_GOOGLE_NATIVE_CLIENT_ID);

  constructor(
    private readonly _shell: SignInShell,
    private readonly _tokens: GoogleTokenStore,
  ) {}

  /** Always asks the user to sign in. */
  async getUserTokenByLogin(scopes: readonly string[] = []): Promise<string> {
    const requested = [...new Set([...AUTH_DEFAULT_GOOGLE_SCOPES, ...checkRequestedScopes(scopes)])];
    const scheme = SETTINGS_GOOGLE_NATIVE_CLIENT_CUSTOM_SCHEME;
    const response = await this._client.requestToken({
      redirectUri: `${scheme}:///`,
      scopes: requested,
      extras: { include_granted_scopes: 'true', prompt: 'select_account', access_type: 'offline' },
      waitForRedirect: (url) => waitForSchemeRedirect(this._shell, url, scheme),
    });
    this._tokens.setRequestedScope(requested.join(' '));
    return this._save(response, { scope: requested.join(' ') });
  }

  /** Asks the user to sign in only if the stored token has expired or lacks one of the scopes. */
  async getCurrentUserToken(scopes: readonly string[] = []): Promise<string> {
    const wanted = checkRequestedScopes(scopes);
    const token = this._tokens.getToken();
    if (token && this._tokens.isValid(token)) {
      if (token.refresh_token && areGoogleScopesIncluded(token.scope, wanted)) return token.access_token;
      this._tokens.clear();
    }
    return this.getUserTokenByLogin(wanted);
  }

  /** Never asks the user. An expired token is refreshed. */
  async reGetCurrentUserToken(scopes: readonly string[] = []): Promise<string> {
    const token = this._tokens.getToken();
    if (!token) throw new Error('reGetCurrentUserToken(): No token exists');
    if (!areGoogleScopesIncluded(this._tokens.getRequestedScope(), checkRequestedScopes(scopes))) {
      throw new Error("reGetCurrentUserToken(): Some of the given scopes don't exists in current scope");
    }
    const { refresh_token, scope } = token;
    if (!refresh_token) throw new Error('Missing refreshToken');
    if (this._tokens.isValid(token)) return token.access_token;
    return this._save(await this._client.refreshToken(refresh_token), { refresh_token, scope });
  }

  /** A provider may leave the fields in `unchanged` out of its response. */
  private _save(
    response: TokenEndpointResponse,
    unchanged: { scope: string; refresh_token?: string },
  ): string {
    const { access_token, id_token, token_type, expires_in } = response;
    this._tokens.setToken({
      access_token,
      id_token,
      refresh_token: response.refresh_token ?? unchanged.refresh_token,
      scope: response.scope ?? unchanged.scope,
      token_type,
      issued_at: Math.floor(Date.now() / 1000),
      expires_in: expires_in?.toString(),
    });
    return access_token;
  }
}
