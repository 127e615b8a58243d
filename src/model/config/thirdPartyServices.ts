import { getOutsideOrigin } from './getOutsideOrigin';

// This client's IDs and keys for third-party services. The values are placeholders in the correct format.
export const SETTINGS_GOOGLE_CLIENT_ID = `000000000000-${'0'.repeat(32)}.apps.googleusercontent.com`;
export const SETTINGS_GOOGLE_NATIVE_CLIENT_ID = `000000000000-${'1'.repeat(32)}.apps.googleusercontent.com`;
/** Google redirects a native client to the scheme that is its ID in reverse. */
export const SETTINGS_GOOGLE_NATIVE_CLIENT_CUSTOM_SCHEME = `com.googleusercontent.apps.000000000000-${'1'.repeat(32)}`;
export const SETTINGS_FACEBOOK_APP_ID = '0'.repeat(15);
export const RECAPTCHA_SITE_KEY = '0'.repeat(40);
export const BOX_CLIENT_ID = '0'.repeat(32);
export const DROPBOX_APP_KEY = '0'.repeat(15);
export const ZOOM_CLIENT_ID = '0'.repeat(22);
/** Used by the places, maps and file picker scripts. */
export const GOOGLE_PLACES_KEY = `AIza${'0'.repeat(35)}`;
export const SETTINGS_INTERCOM_APP_ID = '0'.repeat(8);
export const KINESIS_IDENTITY_POOL_ID = 'us-east-1:00000000-0000-4000-8000-000000000000';
export const KINESIS_STREAM_NAME = 'events-prod';
/** The photo service's key and our collection of backgrounds. Set both when building for the real service. */
export const UNSPLASH_ACCESS_KEY: string = import.meta.env.VITE_UNSPLASH_ACCESS_KEY ?? 'local';
export const UNSPLASH_COLLECTION_ID: string = import.meta.env.VITE_UNSPLASH_COLLECTION_ID ?? 'backgrounds';

/** The key for the English date-parsing service. Set VITE_WIT_API_KEY when building for the real service. */
export const WIT_API_KEY: string = import.meta.env.VITE_WIT_API_KEY ?? '0'.repeat(32);

export const AUTH_DEFAULT_GOOGLE_SCOPES = ['email', 'profile'] as const;
export const SETTINGS_FACEBOOK_PERMISSIONS = 'email,public_profile';
/** Where a user creates a password for this application. */
export const APPLE_ID_URL = 'https://account.apple.com/';

export enum RecaptchaAction {
  EmailRegistration = 'email_registration',
  FormSubmission = 'form_submission',
}

/** The loopback port that the browser is redirected to after a third-party sign-in. */
export const SETTINGS_GOOGLE_LOOPBACK_PORT = 8765;

/** Identifies a redirect as coming from Google. */
export const AUTH_GOOGLE_OAUTH_QUERY_PARAM = 'velmo_google_oauth';

/** For Microsoft's calendars and OneDrive. */
export const MICROSOFT_OAUTH_SETTINGS = {
  clientId: '00000000-0000-4000-8000-000000000000',
  calendarRedirectUriSegment: 'oauth-results/microsoft-calendar',
  desktopRedirectUri: `http://localhost:${SETTINGS_GOOGLE_LOOPBACK_PORT}`,
  desktopRedirectUriPort: SETTINGS_GOOGLE_LOOPBACK_PORT,
  desktopMasScheme: 'msauth.com.velmo.mac',
  scopes: [
    'Calendars.ReadWrite',
    'offline_access',
    'Calendars.ReadWrite.Shared',
    'openid',
    'profile',
    'User.Read',
    'People.Read',
  ],
  get calendarEndpoint() {
    const fields = 'id,name,color,hexColor,owner,canEdit,canShare,isDefaultCalendar';
    return `${getOutsideOrigin('microsoft-graph')}/v1.0/me/calendars?top=999&$select=${fields}`;
  },
  codeChallengeMethod: 'S256',
} as const;
