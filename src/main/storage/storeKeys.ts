import { AUTH_TOKEN_LS_KEY } from '../../model/config/storageKeys';

export const VELMO_SMALL_STORE_FILENAME_OLD = 'velmo-small-store';
export const VELMO_SMALL_STORE_FILENAME_NEW = 'velmo-small-store-new';

const GOOGLE_CONNECT_PREFIX = 'velmo-google-connect:';

export const GOOGLE_CONNECT_SCOPES_ESS_KEY = `${GOOGLE_CONNECT_PREFIX}scopes`;
export const GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY = `${GOOGLE_CONNECT_PREFIX}token-response`;

/** The push receiver's credentials. */
export const CREDENTIALS_LS_KEY = 'velmo.push:credentials';
export const PERSISTENT_IDS_LS_KEY = 'velmo.push:persistent-ids';

export const AUTH_CLIENT_ID_LS_KEY = 'velmo.auth:client-id';
export const ABSERVICE_CLIENT_ID_LS_KEY = 'velmo.ab-service:client-id';
/** Changes of the user's details and settings that the service hasn't accepted yet. */
export const UNSENT_USER_DETAILS_LS_KEY = 'velmo.auth:unsent-user-details';
export const DESKTOP_STARTUP_MODE_LS = 'velmo.desktop:startup-mode';

/** Pages cannot read, write, delete or list these keys. */
export const BLACK_LIST_IPC_KEYS: ReadonlySet<string> = new Set([
  '__TEST__BLACK_LIST_IPC_KEYS__',
  GOOGLE_CONNECT_SCOPES_ESS_KEY,
  GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY,
  UNSENT_USER_DETAILS_LS_KEY,
]);

/** The values of these keys are encrypted in the file. */
export const ENCRYPTED_STORE_KEYS: ReadonlySet<string> = new Set([
  AUTH_TOKEN_LS_KEY,
  CREDENTIALS_LS_KEY,
  GOOGLE_CONNECT_TOKEN_RESPONSE_ESS_KEY,
]);
