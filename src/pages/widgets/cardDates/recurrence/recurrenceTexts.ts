import { setDay } from 'date-fns';
import { formatDateAs } from '../../../../i18n/formatting/formatDateAs';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { LAST_WEEKDAY_OF_THE_MONTH } from '../../../../model/records/CardRecurrence';

/** The prefix of the texts that cards share with repeating tasks. */
export const REPEAT_TEXTS = 'TaskReminderTooltipRepeatReminderPicker';

/** What repeats. Some texts name it. */
export type RecurrenceSubject = 'card' | 'event';

/** Shown in place of a missing date, section or tag. */
export const NO_VALUE = '---';

export const LAST_DAY_OF_THE_MONTH = -1;

/** The texts for `dayOfWeekIndex`. */
export const WEEK_NUMBER_TEXTS = new Map([
  [1, '_.first'],
  [2, '_.second'],
  [3, '_.third'],
  [4, '_.fourth'],
  [LAST_WEEKDAY_OF_THE_MONTH, '_.last'],
] as const) as ReadonlyMap<number, '_.first' | '_.second' | '_.third' | '_.fourth' | '_.last'>;

export function formatWeekday(day: WeekdayShort, locale: string, format = 'dddd'): string {
  return formatDateAs(setDay(Date.now(), WeekdayShort.indexOf(day)), format, locale);
}
