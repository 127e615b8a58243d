/*
 * Shows a chosen theme at once from local state while the setting is saved, and takes over a theme
 * that changes elsewhere.
 */
import { useState } from 'react';
import type { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { DEFAULT_USER_SETTINGS_THEME } from '../../model/records/UserSettingsRecord';
import { useAuthUpdateUserSettings } from './useAuthUpdateUserSettings';
import { useAuthUserSettingsSelector } from './useAuthUserSettingsSelector';

const NAMES = ['theme'] as const;

/** Returns the user's theme and a setter. */
export function useUserSettingsTheme(): [UserSettingsTheme, (theme: UserSettingsTheme) => void] {
  const { updateUserSettings } = useAuthUpdateUserSettings();
  const saved = useAuthUserSettingsSelector(NAMES)?.theme ?? DEFAULT_USER_SETTINGS_THEME;
  const [theme, setTheme] = useState(saved);
  const [lastSaved, setLastSaved] = useState(saved);
  // Adjusts the state during render, which React repeats at once; `lastSaved` ends the repetition.
  // If A was saved and shown, a new B is shown too, but a C chosen meanwhile stays.
  if (saved !== lastSaved) {
    setLastSaved(saved);
    // Don't overwrite a newer choice that has not been saved yet.
    if (theme === lastSaved) setTheme(saved);
  }

  const chooseTheme = (choice: UserSettingsTheme) => {
    if (choice === theme) return;
    setTheme(choice);
    updateUserSettings({ theme: choice });
  };
  return [theme, chooseTheme];
}
