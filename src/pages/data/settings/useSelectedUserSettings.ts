import { isEqual } from 'es-toolkit';
import { useRef } from 'react';
import type { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';
import { useAuthSnapshot } from '../../auth/useAuthSnapshot';
import {
  readUserSettings,
  USE_USER_SETTINGS_NOTIFICATIONS_LOGOUT_USER_SETTINGS,
  type UserSettings,
} from './UserSettings';

const EVENTS = ['loggedIn', 'loggedOut', 'userDetailsUpdate'] as const;

/**
 * Subscribes to a value derived from the settings. The result keeps its identity while it is deeply equal.
 * `select` must have a stable identity. For a single setting, use its hook in `userSettingsKeys.ts`.
 */
export function useSelectedUserSettings<Value>(select: (settings: UserSettings) => Value): Value {
  const last = useRef<{ details: UserDetailsRecord | null; value: Value } | null>(null);
  return useAuthSnapshot(EVENTS, (auth) => {
    const details = auth.isLoggedIn() ? auth.getUserDetails() : null;
    const { current } = last;
    if (current?.details === details) return current.value;
    const value = select(
      details ? readUserSettings(details) : USE_USER_SETTINGS_NOTIFICATIONS_LOGOUT_USER_SETTINGS,
    );
    last.current = { details, value: current && isEqual(current.value, value) ? current.value : value };
    return last.current.value;
  });
}
