import { useCallback } from 'react';
import type { UserSettings } from './UserSettings';
import { useSelectedUserSettings } from './useSelectedUserSettings';
import { useUpdateUserSettings } from './useUpdateUserSettings';

/** Makes a hook for one setting and what changes it. Other settings don't make its component draw again. */
export function createUserSettingsKey<Key extends keyof UserSettings>(key: Key) {
  const select = (settings: UserSettings) => settings[key];
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each setting, when the module starts.
  return function useUserSettingsKey(): [UserSettings[Key], (value: UserSettings[Key]) => void] {
    const update = useUpdateUserSettings();
    return [useSelectedUserSettings(select), useCallback((value) => update(key, value), [update])];
  };
}
