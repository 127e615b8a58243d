import { USER_SESSION_STORAGE_PREFIX } from '../../model/config/storageKeys';

/** This key lacks the prefix's colon, so it is not removed at sign-out. */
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
