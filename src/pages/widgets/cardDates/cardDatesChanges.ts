import { startOfDay } from 'date-fns';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import type { CardReminder } from '../../../model/records/CardReminder';
import type { CardDates } from '../../data/cards/useSyncUpdateCardDates';

export const NO_CARD_DATES: CardDates = {
  startDate: null,
  dueDate: null,
  recurrence: null,
  userReminders: [],
};

function withDate(previous: CardDateValue | null, date: number): CardDateValue {
  return { date, hasTime: previous?.hasTime ?? false };
}

/** A start date that would lie after the new due date moves with it. */
function setDueDate(dates: CardDates, dueDate: CardDateValue): CardDates {
  const { startDate } = dates;
  const isStartTooLate = startDate && startDate.date > dueDate.date;
  return { ...dates, startDate: isStartTooLate ? withDate(startDate, dueDate.date) : startDate, dueDate };
}

export function setDueDay(dates: CardDates, day: number): CardDates {
  return setDueDate(dates, withDate(dates.dueDate, day));
}

/** A due date that would lie before the new start date moves with it. */
export function setStartDay(dates: CardDates, day: number, dueDay: number): CardDates {
  return {
    ...dates,
    startDate: withDate(dates.startDate, day),
    dueDate: withDate(dates.dueDate, Math.max(day, dueDay)),
  };
}

/** Reminders for a whole day don't apply to a time, so they are removed. */
export function setDueTime(dates: CardDates, time: number): CardDates {
  const userReminders = dates.dueDate?.hasTime === false ? [] : dates.userReminders;
  return { ...setDueDate(dates, { date: time, hasTime: true }), userReminders };
}

/** The repeat rule and the reminders depend on the time, so they are removed too. */
export function removeDueTime(dates: CardDates): CardDates {
  const dueDate = dates.dueDate && { ...dates.dueDate, hasTime: false };
  return { ...dates, dueDate, recurrence: null, userReminders: [] };
}

/** A card without a due date becomes due today. */
export function addReminder(dates: CardDates, reminder: CardReminder, now: number): CardDates {
  return {
    ...dates,
    dueDate: dates.dueDate ?? { date: startOfDay(now).getTime(), hasTime: false },
    userReminders: [...(dates.userReminders ?? []), reminder],
  };
}

/** Removes the reminder if `replacement` is null. */
export function replaceReminder(dates: CardDates, id: string, replacement: CardReminder | null): CardDates {
  const userReminders = (dates.userReminders ?? []).flatMap((old) =>
    old.id === id ? (replacement ?? []) : old,
  );
  return { ...dates, userReminders };
}
