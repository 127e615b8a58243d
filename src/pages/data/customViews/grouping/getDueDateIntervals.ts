/*
 * Turns a duration and the current time into the titled intervals that serve as columns by due
 * date. Durations counted in days are handled first, then the four weeks, then those counted in
 * months. The bounds come from local calendar steps, not from adding fixed numbers of
 * milliseconds. groupByDueDate takes the first interval with from <= due < to, so `to` is
 * exclusive.
 */
import { addDays, addMonths, getISODay, startOfDay, startOfMonth, startOfWeek } from 'date-fns';
import { range } from 'es-toolkit';
import type { MessageId } from '../../../../i18n/MessageId';
import {
  CUSTOM_VIEW_DAY_DURATIONS,
  CUSTOM_VIEW_MONTH_DURATIONS,
  CustomViewDuration,
} from '../../../../model/enums/CustomViewDuration';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { toWeekOptions } from '../../../kit/pickers/date/toWeekOptions';
import type { CustomViewInterval } from '../CustomViewGroup';
import type { CustomViewMetadata } from '../CustomViewMetadata';
import { formatDay, formatMonth } from './formatDays';
import type { DateTexts } from './GroupingInput';

interface IntervalOptions extends DateTexts {
  duration: CustomViewMetadata['duration'];
  isoWeekStartDay: number;
  now: number;
}

const WEEK_TITLES = ['this-week', 'next-week', 'week-3', 'week-4'] as const;
const DAY_TITLES: readonly MessageId[] = ['_.tasks.dueDate.today', '_.tasks.dueDate.tomorrow'];

/**
 * Returns the columns of a view by due date. They are calendar days, weeks or months, and may therefore be an
 * hour longer or shorter than usual. A duration from a newer version has no columns.
 */
export function getDueDateIntervals({
  duration = CustomViewDuration.DAYS_7,
  isoWeekStartDay,
  now,
  ...texts
}: IntervalOptions): CustomViewInterval[] {
  const { formatMessage } = texts;
  const dayCount = CUSTOM_VIEW_DAY_DURATIONS[duration];
  if (dayCount !== undefined) {
    const getStart = (index: number) => startOfDay(addDays(now, index)).getTime();
    return range(dayCount).map((index) => {
      const from = getStart(index);
      const weekday = formatMessage(`_.iso-weekday.${getISODay(from) as IsoWeekday}`);
      // Undefined from index 2 on, where the weekday moves up from subtitle to title.
      const title = DAY_TITLES[index];
      return {
        from,
        to: getStart(index + 1),
        ...(title
          ? { title: formatMessage(title), subTitle: weekday }
          : // In two weeks, each weekday stands twice.
            { title: weekday, ...(dayCount > 7 && { subTitle: formatDay(from, texts) }) }),
      };
    });
  }
  if (duration === CustomViewDuration.WEEKS_4) {
    const first = startOfWeek(now, toWeekOptions(isoWeekStartDay));
    // The first week contains `now` and can therefore begin before today. addDays keeps the local
    // hour, so startOfDay is needed for weeks after a first day that has no midnight.
    return WEEK_TITLES.map((title, index) => ({
      from: startOfDay(addDays(first, index * 7)).getTime(),
      to: startOfDay(addDays(first, (index + 1) * 7)).getTime(),
      title: formatMessage(`CustomViewSection.${title}`),
    }));
  }
  // The first column is the whole current month: on 15 March, index 0 runs from 1 March to 1
  // April.
  return range(CUSTOM_VIEW_MONTH_DURATIONS[duration] ?? 0).map((index) => {
    const from = addMonths(startOfMonth(now), index).getTime();
    return { from, to: startOfMonth(addMonths(from, 1)).getTime(), title: formatMonth(from, texts) };
  });
}
