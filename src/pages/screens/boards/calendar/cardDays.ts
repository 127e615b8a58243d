import { addDays, isSameDay, lightFormat, parseISO } from 'date-fns';
import { cardDueDateFromString } from '../../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { daysBetween } from '../../../../model/utils/daysBetween';
import { getMovedDates } from '../../../data/cards/correctCardDates';
import type { RecordEdit } from '../../../data/updates/RecordEdit';
import type { DateRange } from '../../../widgets/calendarGrid/calendarPeriod';
import type { IsWeekend } from '../../../widgets/calendarGrid/useIsWeekend';

/** Names a local day, as "2027-03-10". */
export function toDayKey(date: Date | number): string {
  return lightFormat(date, 'yyyy-MM-dd');
}

/** Returns the start of the day. That is not 00:00 on a day when daylight saving time skips midnight. */
export const fromDayKey = (key: string): Date => parseISO(key);

export interface CalendarDate {
  readonly key: string;
  readonly date: Date;
  readonly isWeekend: boolean;
}

/** Returns the days of a range of whole weeks, with or without the weekends. */
export function getCalendarDays(
  [first, last]: DateRange,
  showWeekend: boolean,
  isWeekend: IsWeekend,
): CalendarDate[] {
  const count = daysBetween(last, first) + 1;
  return Array.from({ length: count }, (_, index) => {
    const date = addDays(first, index);
    return { key: toDayKey(date), date, isWeekend: isWeekend(date) };
  }).filter(({ isWeekend }) => showWeekend || !isWeekend);
}

/**
 * Groups the cards that are due in the range by day. Each day's cards are sorted by time; cards that are due at
 * the same time keep their order.
 */
export function groupCardsByDay(
  cards: readonly CardRecord[],
  [first, last]: DateRange,
): ReadonlyMap<string, readonly CardRecord[]> {
  const [start, end] = [first.getTime(), last.getTime()];
  const due = cards.flatMap((card) => {
    const date = card.dueDate ? cardDueDateFromString(card.dueDate).date : Number.NaN;
    return date >= start && date <= end ? [{ card, date }] : [];
  });
  due.sort((a, b) => a.date - b.date);
  const days = new Map<string, CardRecord[]>();
  for (const { card, date } of due) {
    const key = toDayKey(date);
    const day = days.get(key);
    if (day) day.push(card);
    else days.set(key, [card]);
  }
  return days;
}

/**
 * Returns the edits that move a card to another day, or that remove its due date if the day is null. A card
 * keeps its time of day. Returns nothing if the card is already due then.
 */
export function createSyncUpdate(card: CardRecord, day: Date | null): RecordEdit<'card'>[] {
  const old = card.dueDate ? cardDueDateFromString(card.dueDate) : null;
  const isThere = day && old ? isSameDay(old.date, day) : !day && !old;
  return isThere ? [] : getMovedDates(card, day?.getTime() ?? null);
}
