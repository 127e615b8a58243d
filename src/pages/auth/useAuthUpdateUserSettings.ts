import { useCallback, useMemo } from 'react';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { useAuthService } from './useAuthService';
import { useAuthUpdateUserDetails } from './useAuthUpdateUserDetails';

/**
 * Merges changes into the user's settings, which the service stores as one object. Prefer the hooks in
 * `userSettingsKeys.ts`; use this one to save several settings in one request, or from within `auth`.
 */
export function useAuthUpdateUserSettings() {
  const auth = useAuthService();
  const { isRunning, updateUserDetails } = useAuthUpdateUserDetails();

  const updateUserSettings = useCallback(
    (changes: Partial<UserSettingsRecord>) => {
      const webConfig = UserSettingsRecord.create({
        language: auth.getLocale(),
        ...auth.getUserDetails()?.webConfig,
        ...changes,
      });
      updateUserDetails({ webConfig });
    },
    [auth, updateUserDetails],
  );

  return useMemo(() => ({ isRunning, updateUserSettings }), [isRunning, updateUserSettings]);
}
