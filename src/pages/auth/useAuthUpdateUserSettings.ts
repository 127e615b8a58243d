import { useCallback, useMemo } from 'react';
import type { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { useAuthService } from './useAuthService';
import { useAuthUpdateUserDetails } from './useAuthUpdateUserDetails';

/**
 * Saves only the given settings, so that those changed on other devices are kept. Prefer the hooks in
 * `userSettingsKeys.ts`; use this one to save several settings in one request, or from within `auth`.
 */
export function useAuthUpdateUserSettings() {
  const auth = useAuthService();
  const { isRunning, updateUserDetails } = useAuthUpdateUserDetails();

  const updateUserSettings = useCallback(
    (changes: Partial<UserSettingsRecord>) => {
      // Without a language, an account's first settings would read as English.
      const initial = auth.getUserDetails()?.webConfig ? null : { language: auth.getLocale() };
      updateUserDetails({ webConfig: { ...initial, ...changes } });
    },
    [auth, updateUserDetails],
  );

  return useMemo(() => ({ isRunning, updateUserSettings }), [isRunning, updateUserSettings]);
}
