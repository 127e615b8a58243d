/*
 * Checks how a card's recurrence is opened, edited and saved. Most tests open a state, fold a list
 * of actions over it with the real reducer, and compare the end date or the entry that would be
 * stored. The clock is passed in as noon on May 1, 2026, and the time zone is set before each
 * test, so the results don't depend on the machine.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { type CardRecurrence, initialFieldsToDuplicate } from '../../../model/records/CardRecurrence';
import { createRecurrenceEntry, getDueDate, skipPassedTime, toAlertWeekdays } from './cardRecurrence';
import { createRecurrenceState, type RecurrenceAction, recurrenceReducer } from './recurrenceReducer';

beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => vi.unstubAllEnvs());

const at = (text: string) => new Date(text).getTime();
/**
 * The Swedish locale writes "2026-05-02 07:00:00", so 16 characters reach up to the minutes. Null
 * passes through.
 */
const show = (time: number | null) => time && new Date(time).toLocaleString('sv').slice(0, 16);

const daily: CardRecurrence = {
  type: 'daily',
  terminationType: null,
  repeatEvery: 1,
  trigger: { type: 'card_checked' },
  fieldsToDuplicate: initialFieldsToDuplicate,
  createInSection: 's2',
  timezone: 'Europe/Berlin',
};

/**
 * The default due date, Sunday, May 31, is the last day of its month, which the monthly tests rely
 * on.
 */
function open(initialRecurrence: CardRecurrence | null = null, dueDate = '2026-05-31T10:00') {
  const initialDueDate = { date: at(dueDate), hasTime: true };
  return createRecurrenceState({ defaultSectionId: 's1', initialDueDate, initialRecurrence }, now());
}

/**
 * A function, because the text is parsed as local time: a constant would be computed before
 * `beforeEach` sets the zone.
 */
const now = () => at('2026-05-01T12:00');

test.each([
  ['daily', '2026-05-01T07:00', '2026-05-02 07:00'],
  ['yearly', '2026-05-01T07:00', '2027-05-01 07:00'],
  ['weekly', '2026-05-01T13:00', '2026-05-01 13:00'],
  // An overdue card must not skip to another week.
  ['weekly', '2026-04-27T07:00', '2026-04-27 07:00'],
] as const)('a %s series whose time is set to %s at noon on May 1 begins from %s', (type, time, expected) => {
  expect(show(skipPassedTime({ date: at(time), hasTime: true }, type, now()).date)).toBe(expected);
});

/**
 * Removes `now` from each member of the union separately. A plain `Omit` on the union would keep
 * only the properties that all actions share.
 */
type Actions = (RecurrenceAction extends infer Action
  ? Action extends { now: number }
    ? Omit<Action, 'now'>
    : Action
  : never)[];

/**
 * Adds the clock to every action, even to those that don't declare one, hence the cast.
 */
const change = (state: ReturnType<typeof open>, ...actions: Actions) =>
  actions.reduce(
    (last, action) => recurrenceReducer(last, { ...action, now: now() } as RecurrenceAction),
    state,
  );

/**
 * The state and the stored entry name the type and the interval differently. The first day of the
 * week isn't part of the state and comes from outside.
 */
const save = (state: ReturnType<typeof open>, isoWeekStartDay: IsoWeekday = 1) =>
  createRecurrenceEntry({
    ...state,
    type: state.recurrenceType,
    repeatEvery: state.repeatInterval,
    isoWeekStartDay,
  });

// Without a due date, an hour is added and the minutes are cut: 14:37 becomes 15:37, then 15:00.
// From 23:30 this leads to midnight of the next day.
test.each([
  [null, '2026-05-01T14:37', '2026-05-01 15:00'],
  [null, '2026-05-01T22:59', '2026-05-01 23:00'],
  [null, '2026-05-01T23:30', '2026-05-02 00:00'],
  [{ day: '2026-05-04T00:00', hasTime: false }, '2026-05-01T12:00', '2026-05-04 09:00'],
  [{ day: '2026-05-04T16:20', hasTime: true }, '2026-05-01T12:00', '2026-05-04 16:20'],
])('for the due date %j, a series created at %s starts at %s', (dueDate, time, expected) => {
  const value = dueDate && { date: at(dueDate.day), hasTime: dueDate.hasTime };
  const { date, hasTime } = getDueDate(value, at(time));
  expect([show(date), hasTime]).toEqual([expected, true]);
});

test('a new rule is daily with no end, and uses the day of the due date when made monthly', () => {
  const state = open();
  expect(save(state)).toEqual({
    ...daily,
    trigger: { type: 'card_due' },
    createInSection: 's1',
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
  });
  // The 31 was already set when the state was created; this action changes only the type.
  const monthly = change(state, { type: 'SET_RECURRENCE_TYPE', recurrenceType: 'monthly' });
  expect(save(monthly)).toMatchObject({ type: 'monthly', repeatBy: { type: 'dayOfMonth', dayOfMonth: 31 } });
});

test('keeps an explicit end date, recomputes an end based on occurrences, and remembers the count', () => {
  // Occurrences on May 31, June 1 and June 2 make three, so the end is June 3, when a fourth would
  // be due. Weekly, they are May 31, June 7 and June 14, which gives June 21.
  const counted = change(open(), { type: 'SET_TERMINATION', terminationType: 'occurrences', occurrences: 3 });
  expect(show(counted.terminationDate)).toBe('2026-06-03 10:00');
  const weekly = change(counted, { type: 'SET_RECURRENCE_TYPE', recurrenceType: 'weekly' });
  expect(show(weekly.terminationDate)).toBe('2026-06-21 10:00');

  const dated = change(
    weekly,
    { type: 'SET_TERMINATION', terminationType: 'date' },
    { type: 'SET_REPEAT_INTERVAL', interval: 5 },
  );
  expect(save(dated)).toMatchObject({ terminationType: 'date', terminationDate: '2026-06-21' });

  const endless = change(dated, { type: 'SET_TERMINATION', terminationType: null });
  expect(endless).toMatchObject({ terminationDate: null, occurrences: 3 });
  // The earlier date is gone, so a new one is proposed: one interval of five weeks after May 31,
  // which is July 5.
  const again = change(endless, { type: 'SET_TERMINATION', terminationType: 'date' });
  expect(show(again.terminationDate)).toBe('2026-07-05 10:00');
});

test('a weekly rule that is limited by count ends after as many of its days', () => {
  // The due date is a Sunday. The days after it are Monday, June 1, and Friday, June 5.
  const state = change(
    open(),
    { type: 'SET_RECURRENCE_TYPE', recurrenceType: 'weekly' },
    { type: 'SET_TERMINATION', terminationType: 'occurrences', occurrences: 2 },
    { type: 'SET_DAYS_OF_WEEK', daysOfWeek: ['sun', 'mon', 'fri'] },
  );
  // May 31 and June 1 are the two occurrences, and a third would fall on June 5.
  expect(show(state.terminationDate)).toBe('2026-06-05 10:00');
});

test('a monthly rule by weekday ends on that weekday in the final month', () => {
  // The due date is the fifth Sunday of May. July has only four Sundays.
  const state = change(
    open(),
    { type: 'SET_RECURRENCE_TYPE', recurrenceType: 'monthly' },
    { type: 'SET_REPEAT_BY', repeatBy: { type: 'dayOfWeek', dayOfWeek: 'sun', dayOfWeekIndex: -1 } },
    { type: 'SET_TERMINATION', terminationType: 'occurrences', occurrences: 2 },
  );
  // The occurrences are May 31 and June 28, the last Sundays of their months. A third would be on
  // July 26.
  expect(show(state.terminationDate)).toBe('2026-07-26 10:00');
});

// The first two zones lie at opposite ends of the UTC offsets, so a stored day that was parsed or
// formatted in UTC would shift in one of them.
test.each(['Pacific/Kiritimati', 'Pacific/Pago_Pago', 'America/Santiago'])(
  'in %s, an unedited rule is saved unchanged',
  (zone) => {
    vi.stubEnv('TZ', zone);
    const stored: CardRecurrence = {
      ...daily,
      type: 'weekly',
      weekStartOn: 'sun',
      daysOfWeek: ['mon', 'fri'],
      terminationType: 'date',
      // On this day, daylight saving time skips midnight in Santiago.
      terminationDate: '2026-09-06',
      fieldsToDuplicate: { ...initialFieldsToDuplicate, note: false, ...{ stickers: true } },
      timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    };
    // The 7 stands for Sunday and must match the stored `weekStartOn`, which the state doesn't
    // keep.
    expect(save(open(stored), 7)).toEqual(stored);
  },
);

test('choosing the tag trigger turns off copying tags to the next card', () => {
  // Going back to the due date trigger doesn't turn the tags on again.
  const state = change(
    open(daily),
    { type: 'SET_TRIGGER', trigger: { type: 'card_tag_added', tagId: ['red'] } },
    { type: 'SET_TRIGGER', trigger: { type: 'card_due' } },
  );
  expect(state.fieldsToDuplicate).toEqual({ ...initialFieldsToDuplicate, tags: false });
});

test('encodes weekdays with Sunday first', () => {
  expect(toAlertWeekdays(['sat', 'sun', 'tue'])).toBe('1010001');
});
