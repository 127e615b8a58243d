import {
  SETTINGS_FACEBOOK_APP_ID,
  SETTINGS_FACEBOOK_PERMISSIONS,
} from '../../../model/config/thirdPartyServices';
import { type WindowOpener, waitForSignInRedirect } from './waitForSignInRedirect';

/** Returns a Facebook access token. */
export async function loginDesktopWithFacebook(shell: WindowOpener, origin: string): Promise<string> {
  const redirectUrl = `${origin}/connect/login_success.html`;
  const query = new URLSearchParams({
    client_id: SETTINGS_FACEBOOK_APP_ID,
    redirect_uri: redirectUrl,
    scope: SETTINGS_FACEBOOK_PERMISSIONS,
    response_type: 'token',
    display: 'popup',
  });
  // Pages on the way may also have a token or an error in their URL.
  const isRedirect = (url: URL) => url.origin + url.pathname === redirectUrl;
  const { hash } = await waitForSignInRedirect(shell, `${origin}/dialog/oauth/?${query}`, isRedirect);
  const token = new URLSearchParams(hash.slice(1)).get('access_token');
  if (!token)
    throw new Error("loginDesktopWithFacebook(): handleUrl - User didn't authorize or network error");
  return token;
}
