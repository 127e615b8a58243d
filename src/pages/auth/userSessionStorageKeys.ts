/** Before every key that belongs to the signed-in user and goes with them. */
export const USER_SESSION_STORAGE_PREFIX = 'velmo.user-session-storage:';

/** Ends in no colon, so that it never counts as a user's key. */
export const USER_SESSION_STORAGE_VERSION_KEY = 'velmo.user-session-storage.version';
export const USER_SESSION_STORAGE_VERSION = '1';

export function getUserSessionStorageKeyNameInStorage(key: string): string {
  return USER_SESSION_STORAGE_PREFIX + key;
}

export function isUserSessionStorageKeyName(keyName: string): boolean {
  return keyName.startsWith(USER_SESSION_STORAGE_PREFIX);
}

export function getUserSessionStorageKeyFromKeyName(keyName: string): string {
  return keyName.slice(USER_SESSION_STORAGE_PREFIX.length);
}
