/*
 * Checks how createAgenda spreads items over days, orders them and marks the past and the present
 * moment. Most expectations go through a small text notation, built from one shared set of items
 * on three days in March 2027. The event over midnight passes through groupExternalEvents first,
 * so that test covers both steps together.
 */
import { expect, test, vi } from 'vitest';
import { CardRecord } from '../../../../model/records/CardRecord';
import { cardToMyCalendarEvent } from '../../../data/calendar/myCalendar/localItems';
import type { ProviderCalendarData } from '../../../data/calendar/myCalendar/myCalendarData';
import { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';
import { type CalendarSources, NO_DAYS } from '../../../widgets/calendarGrid/calendarSources';
import { groupExternalEvents } from '../groupExternalEvents';
import { createAgenda } from './agendaRows';

// Has to run before the constants below, because their texts without an offset are read as local
// time. It also fixes the card's due time: 13:00Z is 14:00 in Berlin on that date.
vi.stubEnv('TZ', 'Europe/Berlin');

const at = (text: string) => new Date(text).getTime();

/**
 * Keeps the times twice, as text in the record and as milliseconds on the item.
 */
function createEvent(id: string, start: string, end: string, isAllDay = false): MyCalendarEvent {
  const entity = CalendarEventRecord.create({ id, startDateTime: start, endDateTime: end, isAllDay });
  return { type: 'external', entity, startDateTime: at(start), endDateTime: at(end), isAllDay };
}

/**
 * Not an all-day event, yet listed under allDay in the sources because it covers several days.
 */
const TRIP = createEvent('trip', '2027-03-08T20:00', '2027-03-10T08:00');
const FAIR = createEvent('fair', '2027-03-09T00:00', '2027-03-09T00:00', true);
const MEETING = createEvent('meeting', '2027-03-09T09:00', '2027-03-09T10:00');
const LUNCH = createEvent('lunch', '2027-03-09T12:00', '2027-03-09T13:00');
const GLAZE = cardToMyCalendarEvent(
  CardRecord.create({ id: 'glaze', startDate: '2027-03-09', dueDate: '2027-03-10T13:00Z' }),
);

/**
 * Lunch stands before the meeting on purpose of order: the first test expects the meeting first,
 * so createAgenda has to sort.
 */
const SOURCES: CalendarSources = {
  events: { allDay: [TRIP, FAIR], slotted: new Map([['2027-03-09', [LUNCH, MEETING]]]) },
  cards: { allDay: [GLAZE], slotted: new Map() },
  tasks: NO_DAYS,
};

/** Describes a day: "-" marks what is over, "|" the present moment, and "*" an all-day row. */
function describe(now: string) {
  return createAgenda(SOURCES, at('2027-03-08T00:00'), at(now)).map(({ rows, nowIndex }) =>
    rows
      .map(({ item, isAllDay, isInThePast, startDateTime, specialCase }, index) => {
        // toTimeString starts with hours, minutes and seconds in local time, so five characters
        // give "20:00".
        const time = isAllDay ? '*' : new Date(startDateTime).toTimeString().slice(0, 5);
        const marks = `${index === nowIndex ? '| ' : ''}${isInThePast ? '-' : ''}`;
        return `${marks}${item.entity.id} ${time}${specialCase ? ` ${specialCase}` : ''}`;
      })
      .join(', '),
  );
}

test('long items show their start on the first day and their end on the last', () => {
  // At 11:00 the meeting that ended at 10:00 is over, and the line goes before lunch, at index 4.
  // The trip is marked as over on its first day, although it still runs on the next two.
  expect(describe('2027-03-09T11:00')).toEqual([
    '-trip 20:00 openEnded',
    'trip *, fair *, glaze *, -meeting 09:00, | lunch 12:00',
    'trip 08:00 until, glaze 14:00',
  ]);
});

test('an event over midnight has its times on the first day and only its end on the next', () => {
  const shift = CalendarEventRecord.create({
    id: 'shift',
    startDateTime: '2027-03-08T22:00',
    endDateTime: '2027-03-09T06:00',
  });
  // Only the fields given here are filled in; the cast stands in for the rest of the account.
  const account = {
    calendars: [],
    events: [shift],
    record: { id: 'account' },
  } as unknown as ProviderCalendarData;
  const events = groupExternalEvents([account], { isMonth: false, showBirthdays: new Map() });
  // A present moment of 0 lies in 1970, long before these days.
  const days = createAgenda({ events, cards: NO_DAYS, tasks: NO_DAYS }, at('2027-03-08T00:00'), 0);
  // On the second day the row starts at 06:00, the end of the shift, and not at midnight.
  expect(
    days.map(({ rows }) => rows.map(({ startDateTime, specialCase }) => [startDateTime, specialCase])),
  ).toEqual([[[at('2027-03-08T22:00'), null]], [[at('2027-03-09T06:00'), 'until']]]);
});

test('only the first day is listed without items, and nothing marks a day that is over', () => {
  const days = createAgenda({ events: NO_DAYS, cards: NO_DAYS, tasks: NO_DAYS }, at('2027-03-08T00:00'), 0);
  expect(days).toEqual([{ day: at('2027-03-08T00:00'), rows: [], nowIndex: -1 }]);
  // Index 1 is 9 March, where lunch, the last timed item, ended at 13:00.
  expect(describe('2027-03-09T23:00')[1]).not.toContain('|');
});
