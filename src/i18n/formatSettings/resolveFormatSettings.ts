/*
 * Turns stored settings, which may be unset or hold an unknown number, into values that can be
 * used without further checks. Each setting is resolved on its own, so an unusable one doesn't
 * affect the others.
 */
import { DEFAULT_WEEK_START_DAY, type IsoWeekday, isValidIsoWeekday } from '../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';

/** The settings as stored. A value is null until the user sets it, and may be unknown to this version. */
export interface StoredFormatSettings {
  dateFormat?: number | null | undefined;
  timeFormat?: number | null | undefined;
  /** 1 (Monday) to 7 (Sunday). */
  weekStartDay?: number | null | undefined;
}

export interface FormatSettings {
  dateFormat: UserSettingsRecordDateFormat;
  timeFormat: UserSettingsRecordTimeFormat;
  weekStartDay: IsoWeekday;
}

export function resolveFormatSettings(stored: StoredFormatSettings): FormatSettings {
  // Only an exact match selects DD_MM_YY or CLOCK_24; null, undefined and unknown numbers give
  // MM_DD_YY and CLOCK_12. A week start of 7 is kept, but 8 becomes the default.
  return {
    dateFormat:
      stored.dateFormat === UserSettingsRecordDateFormat.DD_MM_YY
        ? UserSettingsRecordDateFormat.DD_MM_YY
        : UserSettingsRecordDateFormat.MM_DD_YY,
    timeFormat:
      stored.timeFormat === UserSettingsRecordTimeFormat.CLOCK_24
        ? UserSettingsRecordTimeFormat.CLOCK_24
        : UserSettingsRecordTimeFormat.CLOCK_12,
    weekStartDay: isValidIsoWeekday(stored.weekStartDay) ? stored.weekStartDay : DEFAULT_WEEK_START_DAY,
  };
}
