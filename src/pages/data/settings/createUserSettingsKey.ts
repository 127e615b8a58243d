import { useCallback } from 'react';
import type { UserSettings } from './UserSettings';
import { useSelectedUserSettings } from './useSelectedUserSettings';
import { useUpdateUserSettings } from './useUpdateUserSettings';

/**
 * Creates a `useState`-like hook for one setting. Changes to other settings do not cause a re-render. These
 * hooks, listed in `userSettingsKeys.ts`, are the default way to read and change a setting.
 */
export function createUserSettingsKey<Key extends keyof UserSettings>(key: Key) {
  const select = (settings: UserSettings) => settings[key];
  // biome-ignore lint/correctness/noComponentHookFactories: called once per setting, at module load.
  return function useUserSettingsKey(): [UserSettings[Key], (value: UserSettings[Key]) => void] {
    const update = useUpdateUserSettings();
    return [useSelectedUserSettings(select), useCallback((value) => update(key, value), [update])];
  };
}
