import type { CardDateValue } from '../../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import { RecurrenceRuleText } from './RecurrenceRuleText';

interface CardRecurrenceTextProps {
  dueDate: CardDateValue;
  recurrence: CardRecurrence;
}

/** Describes a card's repeat rule in one line, such as "Repeat weekly on Monday at 9:00 AM". */
export function CardRecurrenceText({ dueDate, recurrence }: CardRecurrenceTextProps) {
  // The texts of events name no time, so they also fit a card that is due on a whole day.
  const texts = dueDate.hasTime ? 'CardRecurrenceText' : '_.calendar.recurrence';
  return <RecurrenceRuleText texts={texts} start={dueDate.date} recurrence={recurrence} />;
}
