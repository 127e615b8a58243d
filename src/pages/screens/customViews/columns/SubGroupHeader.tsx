/*
 * Turns the start of a period and a number of cards into a heading. The grouping decides whether
 * the period is described as a day, a week or a month. The helpers for days and weeks get the
 * formatters, the current time and the user's first weekday in one options object, and return a
 * title with an optional subtitle.
 */
import { addDays, endOfWeek, getISODay, isSameDay, startOfWeek } from 'date-fns';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { type I18nFormats, useI18n } from '../../../../i18n/useI18n';
import type { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import type { TaskGrouping } from '../../../data/customViews/CustomViewMetadata';
import { formatDay, formatDays, formatMonth } from '../../../data/customViews/grouping/formatDays';
import { getWeekName } from '../../../data/customViews/grouping/groupCompletedCards';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { toWeekOptions } from '../../../kit/pickers/date/toWeekOptions';
import './SubGroupHeader.css';

interface SubGroupHeaderProps {
  /** The start of the day, week or month. */
  timestamp: number;
  subGrouping: TaskGrouping;
  count: number;
}

/** Names the day, week or month in which the cards below it were completed. */
export function SubGroupHeader({ timestamp, subGrouping, count }: SubGroupHeaderProps) {
  const texts = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const options = { ...texts, isoWeekStartDay, now: useNow2() };
  const { predicate, period } = subGrouping;
  // The timestamp has to be the start of the same unit that is chosen here. By person, a week or
  // fortnight is split into days, a month into weeks and a quarter into months; with the predicate
  // 'time' it is a day whatever the period.
  const { title, subtitle } =
    predicate === 'time' || period === 'week' || period === 'fortnight'
      ? describeDay(timestamp, options)
      : period === 'quarter'
        ? { title: formatMonth(timestamp, texts), subtitle: undefined }
        : describeWeek(timestamp, options);
  return (
    <h3 className="SubGroupHeader">
      {title}
      {subtitle && <span className="SubGroupHeader__subtitle">{subtitle}</span>}
      <span className="SubGroupHeader__count">{texts.formatNumber(count)}</span>
    </h3>
  );
}

interface Options extends I18nFormats {
  now: number;
  isoWeekStartDay: number;
}

function describeDay(day: number, options: Options) {
  const { formatMessage, now } = options;
  // From 1 for Monday to 7 for Sunday, whatever day the user's week starts on. The number is part
  // of the message IDs below.
  const weekday = getISODay(day) as IsoWeekday;
  const subtitle = formatDay(day, options);
  if (isSameDay(day, now)) {
    return {
      title: formatMessage(`_.tasks.next-seven-days.first-group-title.iso-weekday.${weekday}`),
      subtitle,
    };
  }
  // The day is yesterday if the calendar day after it is today: 31 March plus one day is 1 April,
  // so the end of a month needs no special case.
  if (isSameDay(addDays(day, 1), now)) {
    return { title: formatMessage(`_.tasks.completedTasks.yesterday.iso-weekday.${weekday}`), subtitle };
  }
  return { title: formatMessage(`_.iso-weekday.${weekday}`), subtitle };
}

function describeWeek(time: number, options: Options) {
  const weekOptions = toWeekOptions(options.isoWeekStartDay);
  // The bounds are derived from the time, so any moment of the week gives the same range.
  const days = formatDays(
    startOfWeek(time, weekOptions).getTime(),
    endOfWeek(time, weekOptions).getTime(),
    options,
  );
  const name = getWeekName(time, options);
  // A week with a name shows its range as the subtitle; without one, the range itself is the
  // title.
  return name === undefined ? { title: days, subtitle: undefined } : { title: name, subtitle: days };
}
