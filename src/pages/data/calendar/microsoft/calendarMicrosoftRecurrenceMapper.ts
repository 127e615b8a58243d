import type {
  DayOfWeek,
  PatternedRecurrence,
  RecurrencePattern,
  WeekIndex,
} from '@microsoft/microsoft-graph-types';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { UnreachableCaseError } from '../../../../model/errors/UnreachableCaseError';
import type { CalendarEventRecurrence, ReadRecurrence } from '../recurrence/CalendarEventRecurrence';

export const daysOfWeekMap: Readonly<Record<WeekdayShort, DayOfWeek>> = {
  sun: 'sunday',
  mon: 'monday',
  tue: 'tuesday',
  wed: 'wednesday',
  thu: 'thursday',
  fri: 'friday',
  sat: 'saturday',
};

export const daysOfWeekMapInverse = Object.fromEntries(
  WeekdayShort.map((day) => [daysOfWeekMap[day], day]),
) as Readonly<Record<DayOfWeek, WeekdayShort>>;

export const dayOfWeekIndexMapInverse: Readonly<Record<WeekIndex, number>> = {
  last: -1,
  first: 1,
  second: 2,
  third: 3,
  fourth: 4,
};

export const dayOfWeekIndexMap: ReadonlyMap<number, WeekIndex> = new Map(
  Object.entries(dayOfWeekIndexMapInverse).map(([name, index]) => [index, name as WeekIndex]),
);

function mapRecurrenceToMicrosoft({
  recurrence,
  startDateTime,
}: {
  recurrence: CalendarEventRecurrence;
  startDateTime: number;
}): RecurrencePattern {
  const interval = recurrence.repeatEvery;
  switch (recurrence.type) {
    case 'daily':
      return { type: 'daily', interval };
    case 'weekly':
      return {
        type: 'weekly',
        interval,
        daysOfWeek: recurrence.daysOfWeek.map((day) => daysOfWeekMap[day]),
        firstDayOfWeek: daysOfWeekMap[recurrence.weekStartOn],
      };
    case 'monthly': {
      const { repeatBy } = recurrence;
      if (repeatBy.type === 'dayOfMonth') {
        // Microsoft uses the last day of a month that has fewer days.
        const dayOfMonth = repeatBy.dayOfMonth < 0 ? 31 : repeatBy.dayOfMonth;
        return { type: 'absoluteMonthly', interval, dayOfMonth };
      }
      const index = dayOfWeekIndexMap.get(repeatBy.dayOfWeekIndex);
      if (!index) throw new Error(`Unknown week of the month: ${repeatBy.dayOfWeekIndex}`);
      return { type: 'relativeMonthly', interval, daysOfWeek: [daysOfWeekMap[repeatBy.dayOfWeek]], index };
    }
    case 'yearly': {
      const start = new Date(startDateTime);
      return { type: 'absoluteYearly', interval, dayOfMonth: start.getDate(), month: start.getMonth() + 1 };
    }
    default:
      throw new UnreachableCaseError(recurrence);
  }
}

interface MicrosoftRecurrenceSource {
  readonly recurrence: PatternedRecurrence | null | undefined;
  /** The zone of the series. */
  readonly timezone: string;
  /** The user's first day of the week. */
  readonly weekStartOn: WeekdayShort;
}

function readEnd(range: PatternedRecurrence['range']) {
  switch (range?.type) {
    case 'endDate':
      return { terminationType: 'date' as const, terminationDate: range.endDate ?? '' };
    case 'numbered':
      return {
        terminationType: 'occurrences' as const,
        terminationOccurrences: range.numberOfOccurrences ?? 1,
      };
    default:
      return { terminationType: null };
  }
}

/** Throws for an unknown type of pattern. */
function mapMicrosoftToRecurrence({
  recurrence,
  timezone,
  weekStartOn,
}: MicrosoftRecurrenceSource): ReadRecurrence {
  const { pattern, range } = recurrence ?? {};
  if (!pattern?.type) return { recurrence: null, isPotentiallyIncomplete: false };
  const shared = { ...readEnd(range), repeatEvery: pattern.interval ?? 1, timezone };
  const days = (pattern.daysOfWeek ?? []).map((day) => daysOfWeekMapInverse[day]);
  const complete = (read: CalendarEventRecurrence) => ({ recurrence: read, isPotentiallyIncomplete: false });
  switch (pattern.type) {
    case 'daily':
      return complete({ ...shared, type: 'daily' });
    case 'weekly':
      return complete({ ...shared, type: 'weekly', daysOfWeek: days, weekStartOn });
    case 'absoluteMonthly':
      return complete({
        ...shared,
        type: 'monthly',
        repeatBy: { type: 'dayOfMonth', dayOfMonth: pattern.dayOfMonth ?? 1 },
      });
    case 'relativeMonthly':
      return {
        recurrence: {
          ...shared,
          type: 'monthly',
          repeatBy: {
            type: 'dayOfWeek',
            dayOfWeek: days[0] ?? weekStartOn,
            dayOfWeekIndex: dayOfWeekIndexMapInverse[pattern.index ?? 'first'],
          },
        },
        // Such as the last working day of the month.
        isPotentiallyIncomplete: days.length > 1,
      };
    case 'absoluteYearly':
      return complete({ ...shared, type: 'yearly' });
    case 'relativeYearly':
      return { recurrence: { ...shared, type: 'yearly' }, isPotentiallyIncomplete: true };
    default:
      throw new UnreachableCaseError(pattern.type);
  }
}

export const calendarMicrosoftRecurrenceMapper = { mapRecurrenceToMicrosoft, mapMicrosoftToRecurrence };
