/** The request header that carries the session's token. */
export const AUTH_HEADER = 'X-Velmo-Auth';

/** Sent as "X-Platform" with session requests. */
export const SETTINGS_APP_PLATFORM = 'desktop';
