/*
 * Joins two parts into one phrase: the text of the rule, and an ending that brings its own leading
 * comma. A rule without an end gets no second part, so the first has to read as complete by
 * itself.
 */
import { formatShortDate } from '../../../../i18n/formatting/formatShortDate';
import { useI18n } from '../../../../i18n/useI18n';
import type { CalendarEventRecurrence } from '../../../data/calendar/recurrence/CalendarEventRecurrence';
import { parseServerDate } from '../../../data/reminders/cardRecurrence';
import { RecurrenceRuleText } from '../../cardDates/recurrence/RecurrenceRuleText';

interface EventRecurrenceTextProps {
  /** The event's start, in epoch milliseconds. */
  startDateTime: number;
  recurrence: CalendarEventRecurrence;
}

/** Describes how an event repeats, such as "Repeat daily, until 3.14.27". */
export function EventRecurrenceText({ startDateTime, recurrence }: EventRecurrenceTextProps) {
  return (
    <>
      <RecurrenceRuleText texts="_.calendar.recurrence" start={startDateTime} recurrence={recurrence} />
      <RecurrenceEndText recurrence={recurrence} />
    </>
  );
}

function RecurrenceEndText({ recurrence }: Pick<EventRecurrenceTextProps, 'recurrence'>) {
  const i18n = useI18n();
  const { formatMessage } = i18n;
  // A missing count is read as 1 and so takes the singular message.
  const { terminationType, terminationDate, terminationOccurrences: size = 1 } = recurrence;
  const prefix = '_.calendar.recurrence.termination';
  if (terminationType === 'date' && terminationDate) {
    const date = formatShortDate(parseServerDate(terminationDate), i18n);
    return `, ${formatMessage(`${prefix}.date`, { date })}`;
  }
  // Reached by rules without an end, and also by a rule of type 'date' that has no date; neither
  // gets an ending.
  if (terminationType !== 'occurrences') return null;
  // A count of 1 uses the key ending in `.occurences`, and a count of 5 the one ending in
  // `.occurences.plural`.
  return `, ${formatMessage(`${prefix}.occurences${size === 1 ? '' : '.plural'}`, { size })}`;
}
