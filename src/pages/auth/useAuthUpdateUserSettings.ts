import { useCallback, useMemo } from 'react';
import { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { useAuthService } from './useAuthService';
import { useAuthUpdateUserDetails } from './useAuthUpdateUserDetails';

/** Changes some of the user's settings, which are stored as one value. */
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
