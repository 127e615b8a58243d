/*
 * Arranges completed cards in columns, either by person or by the day or week of completion, and
 * works out how far back the report reaches. Both groupings take their entries from
 * listCompletedEntries, which gives each card its subgroup and puts the latest completion first.
 * The columns keep that order of cards. The view's `taskGrouping` metadata decides the reach, the
 * width of the date columns and the subgroups.
 */
import {
  addDays,
  endOfDay,
  endOfWeek,
  isSameDay,
  isSameWeek,
  startOfDay,
  startOfMonth,
  startOfWeek,
  subMonths,
  subWeeks,
} from 'date-fns';
import { groupBy } from 'es-toolkit';
import { CustomViewType } from '../../../../model/enums/CustomViewType';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { toWeekOptions } from '../../../kit/pickers/date/toWeekOptions';
import type { CustomViewCardEntry, CustomViewGroup, CustomViewInterval } from '../CustomViewGroup';
import { getCustomViewMetadata } from '../CustomViewMetadata';
import { getCompletionSortKey } from '../customViews';
import { formatDay, formatDays } from './formatDays';
import { type GroupingInput, listCardEntries, sortByKey } from './GroupingInput';
import { groupEntriesByPeople } from './groupOpenCards';

/** Returns since when, in epoch milliseconds, the report of completed cards counts. */
export function calculateCompletedTasksCustomViewFromDate(
  customView: CustomViewRecord,
  now = Date.now(),
): number {
  // Counts back from the current moment and keeps the time of day: on 15 March at 10:00, a
  // fortnight reaches back to 1 March at 10:00. A missing or other period counts as one month.
  switch (getCustomViewMetadata(customView)?.taskGrouping?.period) {
    case 'week':
      return subWeeks(now, 1).getTime();
    case 'fortnight':
      return subWeeks(now, 2).getTime();
    case 'quarter':
      return subMonths(now, 3).getTime();
    default:
      return subMonths(now, 1).getTime();
  }
}

interface SubgroupOptions extends Pick<GroupingInput, 'customView' | 'isoWeekStartDay'> {
  card: CardRecord;
}

/** Returns the day, week or month under which the card is listed within its column. */
export function getSubgroup({
  card: { isCheckedUpdateTime: time },
  customView,
  isoWeekStartDay,
}: SubgroupOptions): CustomViewCardEntry['subGroup'] {
  // Compares with null instead of testing for a falsy value, because 0 is a valid time.
  if (time == null) return undefined;
  const { predicate, period } = getCustomViewMetadata(customView)?.taskGrouping ?? {};
  const create = (start: Date) => ({ type: 'time', value: start.getTime() }) as const;
  // The predicate is tested before the period, so a view by time has daily subgroups even if its
  // period is a month or a quarter.
  if (predicate === 'time' || period === 'week' || period === 'fortnight') return create(startOfDay(time));
  // With weeks that start on Monday, a card completed on Wednesday, 11 March 2026 gets the
  // subgroup of Monday, 9 March.
  if (period === 'month') return create(startOfWeek(time, toWeekOptions(isoWeekStartDay)));
  return period === 'quarter' ? create(startOfMonth(time)) : undefined;
}

function listCompletedEntries(input: GroupingInput): CustomViewCardEntry[] {
  const entries = listCardEntries(input).map((entry) => ({
    ...entry,
    subGroup: getSubgroup({ ...input, card: entry.card }),
  }));
  // The key is the negated time, so an ascending sort gives the latest first. Cards with equal
  // keys keep their order by board and section.
  return sortByKey(entries, getCompletionSortKey);
}

export function groupCompletedByPeople(input: GroupingInput): CustomViewGroup[] {
  return groupEntriesByPeople(input, listCompletedEntries(input));
}

/** Returns one column for each day or week on which cards were completed, starting with the latest. */
export function groupCompletedByDate(input: GroupingInput): CustomViewGroup[] {
  const period = getCustomViewMetadata(input.customView)?.taskGrouping?.period;
  // Unlike the start of the report, the columns have no default period.
  if (!period) return [];
  // For the longer periods, a column is a week.
  const isByDay = period === 'week' || period === 'fortnight';
  const weekOptions = toWeekOptions(input.isoWeekStartDay);
  // Without this filter, the fallback to 0 below would put cards that were never completed into a
  // column for 1970.
  const entries = listCompletedEntries(input).filter(({ card }) => card.isCheckedUpdateTime !== null);
  const columns = groupBy(entries, ({ card: { isCheckedUpdateTime } }) => {
    const time = isCheckedUpdateTime ?? 0;
    return (isByDay ? startOfDay(time) : startOfWeek(time, weekOptions)).getTime();
  });
  return Object.values(columns)
    .map((cards): CustomViewGroup => {
      // Any card of the column would do, since all of them fall into the same day or week. groupBy
      // creates no empty groups.
      const time = cards[0]?.card.isCheckedUpdateTime ?? 0;
      const interval = isByDay ? getDayInterval(time, input) : getWeekInterval(time, input);
      return {
        id: `${interval.from}-${interval.to}`,
        heading: { type: CustomViewType.DUE_DATE, interval },
        cards,
      };
    })
    .sort((a, b) => getStart(b) - getStart(a));
}

/**
 * The check narrows the heading's type; columns from groupCompletedByDate have an interval, so
 * they don't reach the 0.
 */
function getStart({ heading }: CustomViewGroup): number {
  return heading.type === CustomViewType.DUE_DATE ? heading.interval.from : 0;
}

function getDayInterval(time: number, input: GroupingInput): CustomViewInterval {
  const { now, formatMessage } = input;
  // Here `to` is the last millisecond of the day, whereas the intervals by due date end at the
  // start of the next day.
  const bounds = { from: startOfDay(time).getTime(), to: endOfDay(time).getTime() };
  const day = formatDay(time, input);
  if (isSameDay(time, now)) {
    return { ...bounds, title: formatMessage('_.tasks.dueDate.today'), subTitle: day };
  }
  // Moves the completion forward by a calendar day, so that it also works when yesterday had 23 or
  // 25 hours.
  if (isSameDay(addDays(time, 1), now)) {
    return { ...bounds, title: formatMessage('_.tasks.dueDate.yesterday'), subTitle: day };
  }
  return { ...bounds, title: day };
}

function getWeekInterval(time: number, input: GroupingInput): CustomViewInterval {
  const options = toWeekOptions(input.isoWeekStartDay);
  const from = startOfWeek(time, options).getTime();
  const to = endOfWeek(time, options).getTime();
  return { from, to, title: getWeekName(time, input) ?? formatDays(from, to, input) };
}

/** Returns the name of the current and of the previous week, or undefined for any other. */
export function getWeekName(
  time: number,
  { now, isoWeekStartDay, formatMessage }: Pick<GroupingInput, 'now' | 'isoWeekStartDay' | 'formatMessage'>,
): string | undefined {
  const options = toWeekOptions(isoWeekStartDay);
  if (isSameWeek(time, now, options)) return formatMessage('CustomViewSection.this-week');
  // A completion belongs to the previous week exactly if the same weekday one week later is in the
  // current one.
  if (isSameWeek(addDays(time, 7), now, options)) return formatMessage('CustomViewSection.last-week');
  return undefined;
}
