/*
 * Flattens a language's format table into the plain patterns that apply to one user. The time
 * format selects one key and the date format another, and these index the fields that have
 * variants, while the other patterns pass through unchanged.
 */
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import type { ByClock, ByDateOrder, TimeFormatters } from './timeFormatters';

/**
 * Strips the variants from a field's type: `ByClock<string>` becomes `string`, and a plain
 * `string` stays as it is.
 */
type Chosen<T> = T extends ByClock<infer Pattern> | ByDateOrder<infer Pattern> ? Pattern : T;

/** The moment format strings for one user, selected by language, time format and date format. */
export type MomentParams = {
  readonly [Field in keyof TimeFormatters]: Chosen<TimeFormatters[Field]>;
} & {
  /** `isoWeekStartDay` in moment's numbering, where Sunday is 0. */
  readonly momentFirstDayOfWeek: number;
};

interface Options {
  formatters: TimeFormatters;
  timeFormat: UserSettingsRecordTimeFormat;
  dateFormat: UserSettingsRecordDateFormat;
  weekStartDay: IsoWeekday;
}

/**
 * The spread must come first, so that the chosen patterns and the user's first day replace the
 * language's own entries. The remainder maps ISO Sunday, 7 % 7, to 0 and leaves 1 to 6 unchanged.
 */
export function createI18nMomentParams({
  formatters,
  timeFormat,
  dateFormat,
  weekStartDay,
}: Options): MomentParams {
  const clock = getClock(timeFormat);
  const order = getDateOrder(dateFormat);
  return {
    ...formatters,
    hour: formatters.hour[clock],
    time: formatters.time[clock],
    timePicker: formatters.timePicker[clock],
    date: formatters.date[order],
    dateShort: formatters.dateShort[order],
    dateYearless: formatters.dateYearless[order],
    dateTextField: formatters.dateTextField[order],
    dateTextFieldFormatters: formatters.dateTextFieldFormatters[order],
    isoWeekStartDay: weekStartDay,
    momentFirstDayOfWeek: weekStartDay % 7,
  };
}

/**
 * Throws for a value outside the two known ones, since indexing with a missing key would give
 * undefined patterns.
 */
function getClock(timeFormat: UserSettingsRecordTimeFormat): keyof ByClock<string> {
  if (timeFormat === UserSettingsRecordTimeFormat.CLOCK_12) return 'CLOCK_12';
  if (timeFormat === UserSettingsRecordTimeFormat.CLOCK_24) return 'CLOCK_24';
  throw new Error(`createI18nMomentParams() - Unsupported 'timeFormat' of '${timeFormat}'`);
}

function getDateOrder(dateFormat: UserSettingsRecordDateFormat): keyof ByDateOrder<string> {
  if (dateFormat === UserSettingsRecordDateFormat.MM_DD_YY) return 'MM_DD_YY';
  if (dateFormat === UserSettingsRecordDateFormat.DD_MM_YY) return 'DD_MM_YY';
  throw new Error(`createI18nMomentParams() - Unsupported 'dateFormat' of '${dateFormat}'`);
}
