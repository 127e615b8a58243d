import { createContext } from 'react';
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import type { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import type { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';

/** What the session knows of the signed-in user's dates and times, and how it saves a change. */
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

/** Without a signed-in user the defaults hold, and there is nothing to save. */
export const UserFormatSettingsContext = createContext<UserFormatSettings>({
  updateUserSettings() {},
  updateUserDetails() {},
});
