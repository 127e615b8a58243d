import { addDays, differenceInCalendarDays, startOfDay } from 'date-fns';
import { adaptReminder } from '../../../model/cards/adaptReminder';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import type { CardReminder } from '../../../model/records/CardReminder';
import type { CardDates } from '../../data/cards/useSyncUpdateCardDates';
import { getReminderConstraint } from '../../data/reminders/cardReminders';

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

export function setDueTime(dates: CardDates, time: number): CardDates {
  return setDueDate(dates, { date: time, hasTime: true });
}

/** The repeat rule depends on the time, so it is removed too. */
export function removeDueTime(dates: CardDates): CardDates {
  const dueDate = dates.dueDate && { ...dates.dueDate, hasTime: false };
  return { ...dates, dueDate, recurrence: null };
}

/**
 * Sets or removes the repeat rule. The card moves to the first day that fits the rule and lasts as long as before, as will
 * the next cards.
 */
export function setRecurrence(
  dates: CardDates,
  { dueDate, recurrence }: Pick<CardDates, 'dueDate' | 'recurrence'>,
): CardDates {
  const days = dueDate && dates.dueDate ? differenceInCalendarDays(dueDate.date, dates.dueDate.date) : 0;
  const startDate = dates.startDate && {
    ...dates.startDate,
    date: addDays(dates.startDate.date, days).getTime(),
  };
  return { ...dates, startDate, dueDate, recurrence };
}

/** A card without a due date becomes due today. */
export function addReminder(dates: CardDates, reminder: CardReminder, now: number): CardDates {
  return {
    ...dates,
    dueDate: dates.dueDate ?? { date: startOfDay(now).getTime(), hasTime: false },
    userReminders: [...(dates.userReminders ?? []), reminder],
  };
}

/**
 * Removes a listed reminder if `replacement` is null. Several reminders are listed as one if they mean the same for this
 * kind of due date.
 */
export function replaceReminder(
  dates: CardDates,
  { id, type, value }: CardReminder,
  replacement: CardReminder | null,
): CardDates {
  const constraint = getReminderConstraint(dates.dueDate);
  const userReminders = (dates.userReminders ?? []).flatMap((old) => {
    if (old.id === id) return replacement ?? [];
    const adapted = adaptReminder(old, constraint);
    return adapted.type === type && adapted.value === value ? [] : old;
  });
  return { ...dates, userReminders };
}
