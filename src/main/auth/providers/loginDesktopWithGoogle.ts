import * as oauth from 'oauth4webapi';
import {
  AUTH_DEFAULT_GOOGLE_SCOPES,
  SETTINGS_GOOGLE_CLIENT_ID,
  SETTINGS_GOOGLE_LOOPBACK_PORT,
} from '../../../model/config/thirdPartyServices';
import { type WindowOpener, waitForSignInRedirect } from './waitForSignInRedirect';

/** No server listens on this port. The sign-in window intercepts the redirect and closes. */
const REDIRECT_URL = `http://127.0.0.1:${SETTINGS_GOOGLE_LOOPBACK_PORT}/`;
const CLIENT: oauth.Client = { client_id: SETTINGS_GOOGLE_CLIENT_ID };

/** Returns a Google access token, using the authorization code flow with PKCE. */
export async function loginDesktopWithGoogle(shell: WindowOpener, issuerUrl: string): Promise<string> {
  const issuer = new URL(issuerUrl);
  // Only the local service's stand-in for Google uses plain HTTP.
  const options = { [oauth.allowInsecureRequests]: issuer.protocol === 'http:' };
  const server = await oauth.processDiscoveryResponse(issuer, await oauth.discoveryRequest(issuer, options));

  const state = oauth.generateRandomState();
  const verifier = oauth.generateRandomCodeVerifier();
  const query = new URLSearchParams({
    client_id: CLIENT.client_id,
    redirect_uri: REDIRECT_URL,
    response_type: 'code',
    scope: AUTH_DEFAULT_GOOGLE_SCOPES.join(' '),
    state,
    code_challenge: await oauth.calculatePKCECodeChallenge(verifier),
    code_challenge_method: 'S256',
    include_granted_scopes: 'true',
    prompt: 'select_account',
    access_type: 'offline',
  });
  const url = `${server.authorization_endpoint}?${query}`;
  const redirect = await waitForSignInRedirect(shell, url, REDIRECT_URL);

  const response = await oauth.authorizationCodeGrantRequest(
    server,
    CLIENT,
    oauth.None(),
    oauth.validateAuthResponse(server, CLIENT, redirect, state),
    REDIRECT_URL,
    verifier,
    options,
  );
  return (await oauth.processAuthorizationCodeResponse(server, CLIENT, response)).access_token;
}
