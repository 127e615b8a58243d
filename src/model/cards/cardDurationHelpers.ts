import { differenceInCalendarDays } from 'date-fns';
import type { CardDateValue } from './cardDueDate';

/** Returns a card's duration in days. A card that starts and ends on the same day has a duration of 1. */
function calculateDurationDaysByInfo(
  start: CardDateValue | null,
  due: CardDateValue | null,
): number | undefined {
  if (!start || !due) return undefined;
  const days = differenceInCalendarDays(due.date, start.date);
  return days < 0 ? undefined : days + 1;
}

export const cardDurationHelpers = { calculateDurationDaysByInfo };
