import { useMemo } from 'react';
import type { UserSettings } from './UserSettings';
import { useSelectedUserSettings } from './useSelectedUserSettings';
import { type UpdateUserSettings, useUpdateUserSettings } from './useUpdateUserSettings';

const selectAll = (settings: UserSettings) => settings;

/**
 * Returns all of the user's settings, which sync across devices, and a setter. It re-renders when any setting
 * changes, so prefer the per-setting hooks in `userSettingsKeys.ts` unless the key is dynamic or many
 * settings are needed.
 */
export function useUserSettings(): { userSettings: UserSettings; updateUserSettings: UpdateUserSettings } {
  const userSettings = useSelectedUserSettings(selectAll);
  const updateUserSettings = useUpdateUserSettings();
  return useMemo(() => ({ userSettings, updateUserSettings }), [userSettings, updateUserSettings]);
}
