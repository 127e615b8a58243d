import {
  type FormatSettings,
  resolveFormatSettings,
} from '../../../i18n/formatSettings/resolveFormatSettings';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';
import { DEFAULT_USER_SETTINGS_THEME, UserSettingsRecord } from '../../../model/records/UserSettingsRecord';

/** The user's settings with defaults applied, so that every setting has a value. */
export type UserSettings = Omit<UserSettingsRecord, symbol | 'get' | 'set' | 'dateFormat' | 'timeFormat'> &
  Readonly<Pick<FormatSettings, 'dateFormat' | 'timeFormat'> & { isoWeekStartDay: IsoWeekday }>;

export function readUserSettings(details: UserDetailsRecord | null): UserSettings {
  const stored = UserSettingsRecord.create(details?.webConfig);
  const { weekStartDay, ...formats } = resolveFormatSettings({
    ...stored,
    weekStartDay: details?.firstDayOfWeek,
  });
  return {
    ...stored,
    ...formats,
    theme: stored.theme ?? DEFAULT_USER_SETTINGS_THEME,
    isoWeekStartDay: weekStartDay,
  };
}

/** The settings that apply while no user is signed in. */
export const USE_USER_SETTINGS_NOTIFICATIONS_LOGOUT_USER_SETTINGS = readUserSettings(null);
