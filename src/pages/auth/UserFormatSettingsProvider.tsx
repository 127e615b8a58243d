/*
 * Merges selected user settings and details with their update functions into one context value, so
 * a consumer can read and change the formats without knowing which of the two records holds a
 * field.
 */
import { type ReactNode, useMemo } from 'react';
import { UserFormatSettingsContext } from '../../i18n/formatSettings/UserFormatSettingsContext';
import { useAuthUpdateUserDetails } from './useAuthUpdateUserDetails';
import { useAuthUpdateUserSettings } from './useAuthUpdateUserSettings';
import { useAuthUserDetailsSelector } from './useAuthUserDetailsSelector';
import { useAuthUserSettingsSelector } from './useAuthUserSettingsSelector';

/**
 * Declared outside the component, so the selector hooks get the same array at every render.
 */
const SETTINGS = ['dateFormat', 'timeFormat'] as const;
const DETAILS = ['firstDayOfWeek'] as const;

/** Passes the signed-in user's date and time settings to the hooks in `i18n`, which cannot import `auth`. */
export function UserFormatSettingsProvider({ children }: { children?: ReactNode }) {
  const settings = useAuthUserSettingsSelector(SETTINGS);
  const details = useAuthUserDetailsSelector(DETAILS);
  const { updateUserSettings } = useAuthUpdateUserSettings();
  const { updateUserDetails } = useAuthUpdateUserDetails();
  // The value keeps its identity until an input changes, which spares consumers a render whenever
  // only the parent renders.
  const value = useMemo(
    () => ({ ...settings, ...details, updateUserSettings, updateUserDetails }),
    [settings, details, updateUserSettings, updateUserDetails],
  );
  return <UserFormatSettingsContext value={value}>{children}</UserFormatSettingsContext>;
}
