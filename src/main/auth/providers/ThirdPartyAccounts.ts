import {
  AUTH_DEFAULT_GOOGLE_SCOPES,
  AUTH_GOOGLE_OAUTH_QUERY_PARAM,
  MICROSOFT_OAUTH_SETTINGS,
  SETTINGS_GOOGLE_CLIENT_ID,
  SETTINGS_GOOGLE_LOOPBACK_PORT,
} from '../../../model/config/thirdPartyServices';
import { AuthGoogleScope } from '../../../model/enums/AuthGoogleScope';
import type { DesktopShell } from '../../../platform/DesktopShell';
import { DesktopMainGoogleAuthFlow } from './google/DesktopMainGoogleAuthFlow';
import { fetchGoogleContacts, type GoogleContact } from './google/fetchGoogleContacts';
import type { GoogleTokenStore } from './google/GoogleTokenStore';
import { GOOGLE_CONTACTS_SCOPES } from './google/googleScopes';
import { OpenIdClient } from './oauth/OpenIdClient';
import { waitForLoopbackRedirect } from './oauth/waitForLoopbackRedirect';
import { waitForSchemeRedirect } from './oauth/waitForSchemeRedirect';

const MICROSOFT_EXTRAS = { prompt: 'select_account', access_type: 'offline' };

/** Asks the user for access to their Google and Microsoft accounts on behalf of the pages. */
export class ThirdPartyAccounts {
  private _calendarSignIn: AbortController | undefined;

  constructor(
    private readonly _shell: Pick<DesktopShell, 'app' | 'createWindow' | 'getWindows'>,
    private readonly _googleTokens: GoogleTokenStore,
    private readonly _loopbackPort = SETTINGS_GOOGLE_LOOPBACK_PORT,
  ) {}

  getGoogleAccessToken(scopes: readonly string[]): Promise<string> {
    return new DesktopMainGoogleAuthFlow(this._shell, this._googleTokens).getUserTokenByLogin(scopes);
  }

  async getGoogleContacts(): Promise<GoogleContact[]> {
    const flow = new DesktopMainGoogleAuthFlow(this._shell, this._googleTokens);
    return fetchGoogleContacts(await flow.getCurrentUserToken(GOOGLE_CONTACTS_SCOPES));
  }

  /** The service exchanges the code, so that it can keep using the calendar. */
  getGoogleCalendarCode() {
    return this._requestCalendarCode(new OpenIdClient('google-oidc', SETTINGS_GOOGLE_CLIENT_ID), {
      redirectUri: `http://127.0.0.1:${this._loopbackPort}/?${AUTH_GOOGLE_OAUTH_QUERY_PARAM}=1`,
      scopes: [...AUTH_DEFAULT_GOOGLE_SCOPES, AuthGoogleScope.CALENDAR, ...GOOGLE_CONTACTS_SCOPES],
      extras: { include_granted_scopes: 'true', prompt: 'select_account consent', access_type: 'offline' },
      statePrefix: 'calendar_',
      usesPkce: false,
    });
  }

  /** The service exchanges the code. */
  getMicrosoftCalendarCode() {
    const client = new OpenIdClient('microsoft-oidc', MICROSOFT_OAUTH_SETTINGS.clientId);
    return this._requestCalendarCode(client, {
      redirectUri: `http://localhost:${this._loopbackPort}`,
      scopes: MICROSOFT_OAUTH_SETTINGS.scopes,
      extras: MICROSOFT_EXTRAS,
    });
  }

  /** The token is not stored. */
  async getOneDriveAccessToken(scopes: readonly string[]): Promise<string> {
    const { clientId, desktopMasScheme } = MICROSOFT_OAUTH_SETTINGS;
    const response = await new OpenIdClient('microsoft-consumer-oidc', clientId).requestToken({
      redirectUri: `${desktopMasScheme}://auth`,
      scopes,
      extras: MICROSOFT_EXTRAS,
      waitForRedirect: (url) => waitForSchemeRedirect(this._shell, url, desktopMasScheme),
    });
    return response.access_token;
  }

  /**
   * Resolves with null if the user returns to the application without finishing, or starts to connect another calendar.
   * Nothing else reports that they have given up.
   */
  private async _requestCalendarCode(
    client: OpenIdClient,
    request: Omit<Parameters<OpenIdClient['requestCode']>[0], 'waitForRedirect'>,
  ) {
    // Only one sign-in at a time can wait at the port.
    this._calendarSignIn?.abort();
    const signIn = new AbortController();
    this._calendarSignIn = signIn;
    const abort = () => signIn.abort();
    const releases = this._shell.getWindows().map((window) => window.on('focus', abort));
    try {
      return await client.requestCode({
        ...request,
        waitForRedirect: (url) =>
          waitForLoopbackRedirect(this._shell.app, url, this._loopbackPort, signIn.signal),
      });
    } catch (error) {
      if (signIn.signal.aborted) return null;
      throw error;
    } finally {
      for (const release of releases) release();
    }
  }
}
