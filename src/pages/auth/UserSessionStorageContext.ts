import { createContext } from 'react';

/** Small view preferences of the signed-in user, by key. */
export interface UserSessionValues {
  getNumber(key: string, defaultValue?: number): number;
  getString(key: string, defaultValue?: string): string;
  getBoolean(key: string, defaultValue?: boolean): boolean;
  setNumber(key: string, value: number): void;
  setString(key: string, value: string): void;
  setBoolean(key: string, value: boolean): void;
  /** Call this before reading many keys, because each separate read blocks the page. */
  preload(): void;
  /** Emits the pending change event immediately. */
  flush(): void;
}

export interface KeyUpdateEvent {
  type: 'keyupdate';
  /** Empty when any key may have changed. */
  keys: readonly string[];
}

interface UserSessionStorageContextValue {
  userSessionStorage: UserSessionValues;
  onKeyUpdate(listener: (event: KeyUpdateEvent) => void): () => void;
}

export const UserSessionStorageContext = createContext<UserSessionStorageContextValue | null>(null);
