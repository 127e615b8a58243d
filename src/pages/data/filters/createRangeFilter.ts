import { startOfDay } from 'date-fns';
import { cardDueDateFromString } from '../../../model/cards/cardDueDate';
import type { CardRecord } from '../../../model/records/CardRecord';

/**
 * Compares whole days. A card with a start date matches every day from its start to its due date, unless
 * `onlyDue` is set.
 */
export function createRangeFilter(
  from: number,
  to: number,
  onlyDue: boolean,
): (card: Pick<CardRecord, 'startDate' | 'dueDate'>) => boolean {
  const toDay = (text: string) => startOfDay(cardDueDateFromString(text).date).getTime();
  return ({ startDate, dueDate }) => {
    if (!dueDate) return false;
    const due = toDay(dueDate);
    const start = onlyDue || !startDate ? due : toDay(startDate);
    return Math.max(from, start) <= Math.min(to, due);
  };
}
