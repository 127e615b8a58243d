import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import type { RecordData } from '../kinds/RecordKind';
import type { Service } from '../Service';

/** The last and the first time zone of the world in which a day begins. */
const EXTREME_ZONES = ['Etc/GMT+12', 'Etc/GMT-14'];

/**
 * Keeps the dates of every card consistent, whoever writes them: a start date needs a due date and is never after it,
 * and a series ends when its card loses the due date.
 */
export function addCardDateRules({ records }: Service): void {
  records.onChange('card', (changes, card, before) => {
    if (card.data.dueDate === before.dueDate && card.data.startDate === before.startDate) return;
    const timezone = changes.find('user', changes.user)?.data.timezone;
    // A start date is removed only if it is certainly too late.
    const timezones = timezone ? [String(timezone)] : EXTREME_ZONES;
    changes.set(card, correctDates(card.data, before, timezones));
  });
}

/** Returns the fields to change. */
function correctDates(
  { dueDate, startDate }: RecordData,
  before: RecordData,
  timezones: string[],
): RecordData {
  if (!dueDate) {
    if (before.dueDate) return { startDate: null, recurrence: null };
    // Without a due date, no view would show the card's start date.
    return startDate ? { dueDate: startDate } : {};
  }
  return startDate && isAfter(String(startDate), String(dueDate), timezones) ? { startDate: null } : {};
}

/** A date without a time is compared with the day that the other date has in each of the time zones. */
function isAfter(date: string, other: string, timezones: readonly string[]): boolean {
  if (date.includes('T') && other.includes('T')) return date.replace('Z', '') > other.replace('Z', '');
  return timezones.every((timezone) => toLocalDay(date, timezone) > toLocalDay(other, timezone));
}

/** Returns the day of a card date in the time zone, as "yyyy-MM-dd". */
export function toLocalDay(date: string, timezone: string): string {
  if (!date.includes('T')) return date;
  return format(new TZDate(Date.parse(`${date.replace('Z', '')}Z`), timezone), 'yyyy-MM-dd');
}

/** Returns the day of a card date in words, such as "Jan 8, 2027". */
export function describeDay(date: string, timezone: unknown): string {
  const day = new Date(toLocalDay(date, String(timezone || 'UTC')));
  return day.toLocaleDateString('en', { day: 'numeric', month: 'short', year: 'numeric', timeZone: 'UTC' });
}
