import { createContext } from 'react';
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import type { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import type { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';

/** The signed-in user's stored date and time settings, and the functions that save them. */
export interface UserFormatSettings {
  dateFormat?: number | null | undefined;
  timeFormat?: number | null | undefined;
  firstDayOfWeek?: number | null | undefined;
  updateUserSettings(changes: {
    dateFormat?: UserSettingsRecordDateFormat;
    timeFormat?: UserSettingsRecordTimeFormat;
  }): void;
  updateUserDetails(changes: { firstDayOfWeek: IsoWeekday }): void;
}

/** The default value applies without a provider: all settings are unset and saving does nothing. */
export const UserFormatSettingsContext = createContext<UserFormatSettings>({
  updateUserSettings() {},
  updateUserDetails() {},
});
