import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import type { RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';

/**
 * Keeps the dates of every card consistent, whoever writes them: a start date needs a due date and is never after it,
 * and a series ends when its card loses the due date.
 */
export function addCardDateRules({ records }: Service): void {
  records.onChange('card', (changes, card, before) => {
    if (card.data.dueDate === before.dueDate && card.data.startDate === before.startDate) return;
    const user = changes.find('user', changes.user);
    changes.set(card, correctDates(card.data, before, String(user?.data.timezone ?? 'UTC')));
  });
}

/** Returns the fields to change. */
function correctDates({ dueDate, startDate }: RecordData, before: RecordData, timezone: string): RecordData {
  if (!dueDate) {
    if (before.dueDate) return { startDate: null, recurrence: null };
    // Without a due date, no view would show the card's start date.
    return startDate ? { dueDate: startDate } : {};
  }
  return startDate && isAfter(String(startDate), String(dueDate), timezone) ? { startDate: null } : {};
}

/** A date without a time is compared with the day that the other date has in the given time zone. */
function isAfter(date: string, other: string, timezone: string): boolean {
  if (date.includes('T') && other.includes('T')) return date.replace('Z', '') > other.replace('Z', '');
  return toLocalDay(date, timezone) > toLocalDay(other, timezone);
}

function toLocalDay(date: string, timezone: string): string {
  if (!date.includes('T')) return date;
  return format(new TZDate(Date.parse(`${date.replace('Z', '')}Z`), timezone), 'yyyy-MM-dd');
}
