import { differenceInCalendarDays } from 'date-fns';
import type { CardDateValue } from './cardDueDate';

/** How many days a card takes; one that starts and ends on the same day takes 1. */
function calculateDurationDaysByInfo(
  start: CardDateValue | null,
  due: CardDateValue | null,
): number | undefined {
  if (!start || !due) return undefined;
  const days = differenceInCalendarDays(due.date, start.date);
  return days < 0 ? undefined : days + 1;
}

export const cardDurationHelpers = { calculateDurationDaysByInfo };
