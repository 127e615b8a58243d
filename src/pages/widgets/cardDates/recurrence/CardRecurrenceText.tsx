import moment from 'moment';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import { getValidTaskAlertRepeatInterval } from '../../../data/reminders/calculateTaskAlertRepeatEndsOn';
import { toAlertWeekdays } from '../../../data/reminders/cardRecurrence';
import { TaskAlertRepeatDays } from '../../reminders/TaskAlertRepeatDays';
import { formatWeekday, LAST_DAY_OF_THE_MONTH, WEEK_NUMBER_TEXTS } from './recurrenceTexts';

interface CardRecurrenceTextProps {
  dueDate: CardDateValue;
  recurrence: CardRecurrence;
}

/** Describes a repeat rule in one line, such as "Repeat weekly on Monday at 9:00 AM". */
export function CardRecurrenceText({ dueDate, recurrence }: CardRecurrenceTextProps) {
  const { formatMessage, locale, momentParams } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const interval = getValidTaskAlertRepeatInterval(recurrence.repeatEvery);
  const plural = interval === 1 ? '' : '.plural';
  const due = moment(dueDate.date).locale(locale);
  const time = due.format(momentParams.time);

  switch (recurrence.type) {
    case 'daily':
      return formatMessage(`CardRecurrenceText.daily${plural}`, { interval, time });
    case 'weekly': {
      const days = toAlertWeekdays(recurrence.daysOfWeek);
      const isoWeekdays = <TaskAlertRepeatDays value={days} isoWeekStartDay={isoWeekStartDay} />;
      return formatMessage(`CardRecurrenceText.weekly${plural}`, { interval, time, isoWeekdays });
    }
    case 'monthly': {
      const { repeatBy } = recurrence;
      if (repeatBy.type === 'dayOfWeek') {
        const weekNumberText = formatMessage(WEEK_NUMBER_TEXTS.get(repeatBy.dayOfWeekIndex) ?? '_.last');
        const weekday = formatWeekday(repeatBy.dayOfWeek, locale, momentParams.weekday);
        const values = { interval, time, weekNumberText, weekday };
        return formatMessage(`CardRecurrenceText.monthly.onDay${plural}`, values);
      }
      const day =
        repeatBy.dayOfMonth === LAST_DAY_OF_THE_MONTH
          ? formatMessage('CardRecurrenceText.monthly.onDate.last-day')
          : formatMessage('_.ordinal', { value: repeatBy.dayOfMonth }).trim();
      return formatMessage(`CardRecurrenceText.monthly.onDate${plural}`, { interval, time, day });
    }
    case 'yearly': {
      const date = `${due.format(momentParams.date)} ${time}`;
      return formatMessage(`CardRecurrenceText.yearly${plural}`, { interval, date });
    }
  }
}
