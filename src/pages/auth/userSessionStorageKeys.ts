import {
  CARD_DRAFT_USS_KEY,
  COMMENT_DRAFTS_USS_KEY,
  FIELD_DRAFTS_USS_KEY,
  PENDING_EVENT_WRITES_USS_KEY,
  UNSENT_USER_VALUES_PREFIX,
  USER_SESSION_STORAGE_PREFIX,
} from '../../model/config/storageKeys';

/** This key lacks the prefix's colon, so it is not removed at sign-out. */
export const USER_SESSION_STORAGE_VERSION_KEY = 'velmo.user-session-storage.version';
export const USER_SESSION_STORAGE_VERSION = '1';

const UNSENT_KEYS: readonly string[] = [
  CARD_DRAFT_USS_KEY,
  COMMENT_DRAFTS_USS_KEY,
  FIELD_DRAFTS_USS_KEY,
  PENDING_EVENT_WRITES_USS_KEY,
];

/** Returns the name of a value that outlives the session, or null for all others. */
export function getUnsentKeyNameInStorage(key: string, userId: string | undefined): string | null {
  return userId && UNSENT_KEYS.includes(key) ? `${UNSENT_USER_VALUES_PREFIX}${userId}:${key}` : null;
}

/** Returns the keys of the values that outlive the session, with their names. */
export function listUnsentKeys(userId: string | undefined): [key: string, name: string][] {
  return UNSENT_KEYS.flatMap((key) => {
    const name = getUnsentKeyNameInStorage(key, userId);
    return name ? [[key, name]] : [];
  });
}

export function getUserSessionStorageKeyNameInStorage(key: string): string {
  return USER_SESSION_STORAGE_PREFIX + key;
}

export function isUserSessionStorageKeyName(keyName: string): boolean {
  return keyName.startsWith(USER_SESSION_STORAGE_PREFIX);
}

export function getUserSessionStorageKeyFromKeyName(keyName: string): string {
  return keyName.slice(USER_SESSION_STORAGE_PREFIX.length);
}
