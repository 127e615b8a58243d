import { addDays, differenceInCalendarDays, startOfDay } from 'date-fns';
import { cardDueDateFromString, cardRecordDueDateToString } from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';
import { setHourOf } from '../../../model/utils/localTime';
import type { RecordEdit } from '../updates/RecordEdit';

type CardDateFields = Pick<CardRecord, 'startDate' | 'dueDate'>;

/**
 * Returns the fields that must change with a card's new dates: a start date needs a due date and is never after it,
 * and a series ends when its card loses the due date. `before` is undefined for a new card.
 */
export function correctCardDates(
  { startDate, dueDate }: CardDateFields,
  before: CardDateFields | undefined,
): Partial<Pick<CardRecord, 'startDate' | 'dueDate' | 'recurrence'>> {
  if (startDate === before?.startDate && dueDate === before?.dueDate) return {};
  if (!dueDate) {
    if (before?.dueDate) return { startDate: null, recurrence: null };
    return startDate ? { dueDate: startDate } : {};
  }
  if (!startDate || !isAfter(startDate, dueDate)) return {};
  const isOnlyDueMoved = startDate === before?.startDate && before.dueDate;
  const moved = isOnlyDueMoved && moveStart(startDate, before.dueDate, dueDate);
  return { startDate: moved && !isAfter(moved, dueDate) ? moved : null };
}

/** Moves a start date by as many days as the due date, so that the card keeps its duration. */
function moveStart(startDate: string, oldDueDate: string, dueDate: string): string {
  const start = cardDueDateFromString(startDate);
  const days = differenceInCalendarDays(
    cardDueDateFromString(dueDate).date,
    cardDueDateFromString(oldDueDate).date,
  );
  return cardRecordDueDateToString({ ...start, date: addDays(start.date, days).getTime() });
}

/** Returns a date on another day, where it keeps its time if it has one. `day` is when that day begins. */
export function moveToDay(stored: string | null, day: number): string {
  const old = stored ? cardDueDateFromString(stored) : null;
  return cardRecordDueDateToString(
    old?.hasTime ? { date: setHourOf(day, old.date), hasTime: true } : { date: day, hasTime: false },
  );
}

/** Returns the edits for a card that is dragged to another day, where it keeps its time and its duration. */
export function getMovedDates(card: CardRecord, day: number | null): RecordEdit<'card'>[] {
  const { id, startDate, dueDate: oldDueDate } = card;
  const dueDate = day === null ? null : moveToDay(oldDueDate, day);
  const due: RecordEdit<'card'> = { id, key: 'dueDate', value: dueDate };
  if (!startDate || !oldDueDate || !dueDate) return [due];
  return [{ id, key: 'startDate', value: moveStart(startDate, oldDueDate, dueDate) }, due];
}

/** Unless both dates have a time, only their days are compared. */
function isAfter(text: string, otherText: string): boolean {
  const [date, other] = [cardDueDateFromString(text), cardDueDateFromString(otherText)];
  if (date.hasTime && other.hasTime) return date.date > other.date;
  return startOfDay(date.date) > startOfDay(other.date);
}
