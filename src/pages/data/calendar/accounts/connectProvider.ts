import type { VelmoDesktopBridge as Bridge } from '../../../../bridge/createVelmoDesktopBridge';
import {
  AUTH_GOOGLE_OAUTH_QUERY_PARAM,
  MICROSOFT_OAUTH_SETTINGS,
  SETTINGS_GOOGLE_LOOPBACK_PORT,
} from '../../../../model/config/thirdPartyServices';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import type { CalendarProvider, CalendarProviderRecord } from '../records/CalendarProviderRecord';

declare const VelmoDesktopBridge: Bridge;

const connectModule = new LazyModule(() => import('./connectAuthorized'));

/** The address to which Google redirected the browser. The service needs it to exchange the code. */
const GOOGLE_REDIRECT_URI = `http://127.0.0.1:${SETTINGS_GOOGLE_LOOPBACK_PORT}/?${AUTH_GOOGLE_OAUTH_QUERY_PARAM}=1`;

/**
 * Asks the user for access in the browser and connects the account. Resolves with null if the user gives up. iCloud
 * accounts need a password.
 */
export async function addProvider(
  authToken: string | null,
  provider: CalendarProvider,
): Promise<CalendarProviderRecord | null> {
  // Loaded first, because a failure after the user has signed in would waste the code.
  const { connectAuthorized } = await connectModule.load();
  const { thirdPartyAuth } = VelmoDesktopBridge;
  switch (provider) {
    case 'google': {
      const code = await thirdPartyAuth.getGoogleCalendarAuthCode();
      if (code === null) return null;
      return connectAuthorized(authToken, provider, { code, redirectUri: GOOGLE_REDIRECT_URI });
    }
    case 'microsoft': {
      const authorization = await thirdPartyAuth.getMicrosoftCalendarAuthCode();
      if (authorization === null) return null;
      const redirectUri = MICROSOFT_OAUTH_SETTINGS.desktopRedirectUri;
      return connectAuthorized(authToken, provider, { ...authorization, redirectUri });
    }
    default:
      throw new Error(`addProvider(): ${provider} accounts are connected with a password`);
  }
}
