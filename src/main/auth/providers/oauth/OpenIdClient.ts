import { randomBytes } from 'node:crypto';
import * as oauth from 'oauth4webapi';
import { getOutsideOrigin, type ThirdPartyService } from '../../../../model/config/getOutsideOrigin';

/** In base64, these make a verifier of 128 characters, the longest that PKCE allows. */
const VERIFIER_BYTES = 96;

export interface AuthorizationRequest {
  redirectUri: string;
  scopes: readonly string[];
  /** Further query parameters of the authorization URL. */
  extras: Record<string, string>;
  statePrefix?: string;
  /** Set to false only if the service exchanges the code, using a client secret. */
  usesPkce?: boolean;
  /** Shows the provider's page to the user and resolves with the URL that the provider redirects to. */
  waitForRedirect(authorizationUrl: string): Promise<URL>;
}

/** Runs the OAuth authorization code flow against one provider, as a client without a secret. */
export class OpenIdClient {
  private readonly _issuer: URL;
  private readonly _client: oauth.Client;
  private readonly _requestOptions: { [oauth.allowInsecureRequests]: boolean };
  private _server: oauth.AuthorizationServer | undefined;

  constructor(issuer: ThirdPartyService, clientId: string) {
    this._issuer = new URL(getOutsideOrigin(issuer));
    this._client = { client_id: clientId };
    // Only the local service's stand-ins use plain HTTP.
    this._requestOptions = { [oauth.allowInsecureRequests]: this._issuer.protocol === 'http:' };
  }

  /** Returns a code that somebody else exchanges. */
  async requestCode(
    request: AuthorizationRequest,
  ): Promise<{ code: string; codeVerifier: string | undefined }> {
    const { code, codeVerifier } = await this._authorize(request);
    return { code, codeVerifier };
  }

  async requestToken(request: AuthorizationRequest): Promise<oauth.TokenEndpointResponse> {
    const { server, parameters, codeVerifier } = await this._authorize(request);
    const response = await oauth.authorizationCodeGrantRequest(
      server,
      this._client,
      oauth.None(),
      parameters,
      request.redirectUri,
      codeVerifier ?? oauth.nopkce,
      this._requestOptions,
    );
    return oauth.processAuthorizationCodeResponse(server, this._client, response);
  }

  async refreshToken(refreshToken: string): Promise<oauth.TokenEndpointResponse> {
    const server = await this._discover();
    const { _client: client, _requestOptions: options } = this;
    const response = await oauth.refreshTokenGrantRequest(
      server,
      client,
      oauth.None(),
      refreshToken,
      options,
    );
    return oauth.processRefreshTokenResponse(server, client, response);
  }

  private async _authorize(request: AuthorizationRequest) {
    const { redirectUri, scopes, extras, statePrefix = '', usesPkce = true } = request;
    const server = await this._discover();
    const state = statePrefix + oauth.generateRandomState();
    const codeVerifier = usesPkce ? randomBytes(VERIFIER_BYTES).toString('base64url') : undefined;
    const query = new URLSearchParams({
      client_id: this._client.client_id,
      redirect_uri: redirectUri,
      response_type: 'code',
      scope: scopes.join(' '),
      state,
      ...(codeVerifier && {
        code_challenge: await oauth.calculatePKCECodeChallenge(codeVerifier),
        code_challenge_method: 'S256',
      }),
      ...extras,
    });
    const redirect = await request.waitForRedirect(`${server.authorization_endpoint}?${query}`);
    const parameters = this._readRedirect(server, redirect, state);
    const code = parameters.get('code');
    if (!code) throw new Error('The redirect contains no authorization code');
    return { server, parameters, code, codeVerifier };
  }

  /** Throws if the redirect belongs to another request or reports an error. */
  private _readRedirect(server: oauth.AuthorizationServer, redirect: URL, state: string): URLSearchParams {
    try {
      return oauth.validateAuthResponse(server, this._client, redirect, state);
    } catch (error) {
      if (!(error instanceof oauth.AuthorizationResponseError)) throw error;
      throw new Error(`${error.error} - ${error.error_description ?? 'No description'}`);
    }
  }

  /** The document's `issuer` isn't compared with the URL, because Microsoft puts a tenant's ID there. */
  private async _discover(): Promise<oauth.AuthorizationServer> {
    if (!this._server) {
      const response = await oauth.discoveryRequest(this._issuer, this._requestOptions);
      if (!response.ok) throw new Error(`OpenID discovery responded with status ${response.status}`);
      this._server = (await response.json()) as oauth.AuthorizationServer;
    }
    return this._server;
  }
}

/** Whether the URL carries a provider's response, unlike a browser's request for an icon or another link. */
export function isAuthorizationRedirect({ searchParams }: URL): boolean {
  return ['state', 'code', 'error'].some((name) => searchParams.has(name));
}
