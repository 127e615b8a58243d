/*
 * Turns a repeat rule into one translated sentence. The rule's type picks the text, the interval
 * picks its singular or plural form, and `start` supplies the time of day. `texts` swaps the whole
 * set of texts, so both prefixes need the same keys below them.
 */
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { RecurrenceRule } from '../../../../model/records/CardRecurrence';
import { getValidTaskAlertRepeatInterval } from '../../../../model/tasks/findNextOccurrence';
import { toAlertWeekdays } from '../../../data/reminders/cardRecurrence';
import { TaskAlertRepeatDays } from '../../reminders/TaskAlertRepeatDays';
import { formatWeekday, LAST_DAY_OF_THE_MONTH, WEEK_NUMBER_TEXTS } from './recurrenceTexts';

interface RecurrenceRuleTextProps {
  /** The prefix of the texts. */
  texts: 'CardRecurrenceText' | '_.calendar.recurrence';
  /** The first due date of a card or the start of an event, in epoch milliseconds. */
  start: number;
  recurrence: RecurrenceRule;
}

/** Describes a repeat rule in one line, such as "Repeat weekly on Monday". */
export function RecurrenceRuleText({ texts, start, recurrence }: RecurrenceRuleTextProps) {
  const { formatDateAs, formatMessage, locale, momentParams } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // The validated interval both fills the text and picks its form, so the two can't disagree. For
  // a daily rule of a card, 1 gives the key `CardRecurrenceText.daily` and 3 gives
  // `CardRecurrenceText.daily.plural`.
  const interval = getValidTaskAlertRepeatInterval(recurrence.repeatEvery);
  const plural = interval === 1 ? '' : '.plural';
  const time = formatDateAs(start, momentParams.time);

  switch (recurrence.type) {
    case 'daily':
      return formatMessage(`${texts}.daily${plural}`, { interval, time });
    case 'weekly': {
      const days = toAlertWeekdays(recurrence.daysOfWeek);
      const isoWeekdays = <TaskAlertRepeatDays value={days} isoWeekStartDay={isoWeekStartDay} />;
      return formatMessage(`${texts}.weekly${plural}`, { interval, time, isoWeekdays });
    }
    case 'monthly': {
      const { repeatBy } = recurrence;
      if (repeatBy.type === 'dayOfWeek') {
        // An index that the map lacks is worded as the last week of the month.
        const weekNumberText = formatMessage(WEEK_NUMBER_TEXTS.get(repeatBy.dayOfWeekIndex) ?? '_.last');
        const weekday = formatWeekday(repeatBy.dayOfWeek, locale, momentParams.weekday);
        const values = { interval, time, weekNumberText, weekday };
        return formatMessage(`${texts}.monthly.onDay${plural}`, values);
      }
      // The value -1 means the last day of the month and has a text of its own. Other days are
      // worded as ordinals.
      const day =
        repeatBy.dayOfMonth === LAST_DAY_OF_THE_MONTH
          ? formatMessage(`${texts}.monthly.onDate.last-day`)
          : formatMessage('_.ordinal', { value: repeatBy.dayOfMonth }).trim();
      return formatMessage(`${texts}.monthly.onDate${plural}`, { interval, time, day });
    }
    case 'yearly': {
      // The day of the year comes from `start`, as nothing but the interval is read from a yearly
      // rule.
      const date = `${formatDateAs(start, momentParams.date)} ${time}`;
      return formatMessage(`${texts}.yearly${plural}`, { interval, date });
    }
  }
}
