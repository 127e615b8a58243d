import { useContext, useState } from 'react';
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import { resolveFormatSettings } from './resolveFormatSettings';
import { UserFormatSettingsContext } from './UserFormatSettingsContext';

/**
 * Returns the user's date format, time format and first day of the week, each with a setter. To format a date,
 * use `momentParams` from `useI18n` instead.
 */
export function useUserSettingsTimeFormat() {
  const user = useContext(UserFormatSettingsContext);
  const stored = resolveFormatSettings({ ...user, weekStartDay: user.firstDayOfWeek });
  const [dateFormat, setDateFormat] = useStoredSetting(stored.dateFormat, (value) =>
    user.updateUserSettings({ dateFormat: value }),
  );
  const [timeFormat, setTimeFormat] = useStoredSetting(stored.timeFormat, (value) =>
    user.updateUserSettings({ timeFormat: value }),
  );
  return {
    dateFormat,
    setDateFormat,
    timeFormat,
    setTimeFormat,
    weekStartDay: stored.weekStartDay,
    setWeekStartDay: (firstDayOfWeek: IsoWeekday) => user.updateUserDetails({ firstDayOfWeek }),
  };
}

/** Optimistic state: returns a newly chosen value immediately, before `stored` has caught up. */
function useStoredSetting<T>(stored: T, save: (value: T) => void): [T, (value: T) => void] {
  const [value, setValue] = useState(stored);
  const [lastStored, setLastStored] = useState(stored);
  if (stored !== lastStored) {
    setLastStored(stored);
    if (value === lastStored) setValue(stored);
  }
  const choose = (choice: T) => {
    setValue(choice);
    if (choice !== value) save(choice);
  };
  return [value, choose];
}
