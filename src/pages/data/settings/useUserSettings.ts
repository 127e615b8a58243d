import { useMemo } from 'react';
import type { UserSettings } from './UserSettings';
import { useSelectedUserSettings } from './useSelectedUserSettings';
import { type UpdateUserSettings, useUpdateUserSettings } from './useUpdateUserSettings';

const selectAll = (settings: UserSettings) => settings;

/** All settings of the user, which follow them from device to device, and what changes one. */
export function useUserSettings(): { userSettings: UserSettings; updateUserSettings: UpdateUserSettings } {
  const userSettings = useSelectedUserSettings(selectAll);
  const updateUserSettings = useUpdateUserSettings();
  return useMemo(() => ({ userSettings, updateUserSettings }), [userSettings, updateUserSettings]);
}
