import { isEqual } from 'es-toolkit';
import { useCallback } from 'react';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { useAuthService } from '../../auth/useAuthService';
import { useAuthUpdateUserDetails } from '../../auth/useAuthUpdateUserDetails';
import { useAuthUpdateUserSettings } from '../../auth/useAuthUpdateUserSettings';
import { readUserSettings, type UserSettings } from './UserSettings';

export type UpdateUserSettings = <Key extends keyof UserSettings>(key: Key, value: UserSettings[Key]) => void;

/**
 * Returns a stable function that changes one setting optimistically. Use it in a component that writes
 * settings without reading them; otherwise use the setting's hook in `userSettingsKeys.ts`.
 */
export function useUpdateUserSettings(): UpdateUserSettings {
  const auth = useAuthService();
  const { updateUserSettings } = useAuthUpdateUserSettings();
  const { updateUserDetails } = useAuthUpdateUserDetails();
  return useCallback(
    (key, value) => {
      const settings = readUserSettings(auth.getUserDetails());
      if (!Object.hasOwn(settings, key) || isEqual(settings[key], value)) return;
      if (key === 'isoWeekStartDay') updateUserDetails({ firstDayOfWeek: value as IsoWeekday });
      else updateUserSettings({ [key]: value });
    },
    [auth, updateUserDetails, updateUserSettings],
  );
}
