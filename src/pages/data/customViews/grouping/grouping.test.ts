/*
 * Checks the grouping functions and the stored column order against small in-memory inputs with
 * one board and one section. The date tests set the time zone first and then build their expected
 * days with date-fns, around days on which clocks change. Most results are compared as strings of
 * card IDs, one string for each column, so a card that is missing, misplaced or out of order fails
 * the comparison.
 */
import { addDays, format, startOfDay } from 'date-fns';
import { range } from 'es-toolkit';
import { afterEach, expect, test, vi } from 'vitest';
import { createI18nMomentParams } from '../../../../i18n/formatting/createI18nMomentParams';
import { timeFormatters } from '../../../../i18n/formatting/timeFormatters';
import { CustomViewDuration } from '../../../../model/enums/CustomViewDuration';
import { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../../model/enums/UserSettingsRecordTimeFormat';
import { BoardRecord } from '../../../../model/records/BoardRecord';
import { CardRecord } from '../../../../model/records/CardRecord';
import { CustomViewRecord } from '../../../../model/records/CustomViewRecord';
import { SectionRecord } from '../../../../model/records/SectionRecord';
import { orderGroups, reorderStoredIds } from '../arrangeGroups';
import type { CustomViewGroup } from '../CustomViewGroup';
import type { CustomViewMetadata } from '../CustomViewMetadata';
import type { GroupingInput } from './GroupingInput';
import { groupCompletedByDate, groupCompletedByPeople } from './groupCompletedCards';
import { groupByDueDate, groupByPeople } from './groupOpenCards';
import { calculateTimeTrackerCustomViewFromDate } from './groupTrackedTime';

// Restores TZ, so that one test's time zone does not carry over to the next.
afterEach(() => vi.unstubAllEnvs());

const momentParams = createI18nMomentParams({
  formatters: timeFormatters,
  timeFormat: UserSettingsRecordTimeFormat.CLOCK_24,
  dateFormat: UserSettingsRecordDateFormat.MM_DD_YY,
  weekStartDay: IsoWeekday.MONDAY,
});
/**
 * The IDs of the board and the section must match the map keys in createInput, or listCardEntries
 * finds no cards.
 */
const BOARD = BoardRecord.create({ id: 'plan', name: 'Plan' });
const SECTION = SectionRecord.create({ id: 'open', boardId: 'plan' });
const member = (publicUserId: string, name: string | null) => ({
  publicUserId,
  name,
  email: `${publicUserId}@example.com`,
  permissionLevel: null,
});

const createView = (metadata: CustomViewMetadata) =>
  CustomViewRecord.create({ id: 'view', metadata: { ...metadata } });

function createInput(
  metadata: CustomViewMetadata,
  cards: readonly (Partial<CardRecord> & { id: string })[],
  options: Partial<GroupingInput> = {},
): GroupingInput {
  // The message formatter returns the ID it is given, so titles are compared as message IDs.
  // `options` comes last and can replace any default.
  return {
    customView: createView(metadata),
    boards: [BOARD],
    members: new Map(),
    sections: new Map([['plan', [SECTION]]]),
    cards: new Map([['open', cards.map((card) => CardRecord.create({ sectionId: 'open', ...card }))]]),
    unassignedParamName: 'unassigned',
    isoWeekStartDay: IsoWeekday.MONDAY,
    now: Date.now(),
    formatMessage: ((id: string) => id) as GroupingInput['formatMessage'],
    locale: 'en',
    momentParams,
    ...options,
  };
}

/**
 * An empty column gives an empty string and so remains visible in the comparison.
 */
const getCardIds = (groups: readonly CustomViewGroup[]) =>
  groups.map(({ cards }) => cards.map(({ id }) => id).join(' '));

/** Days just before a clock change. In Santiago, the clocks skip midnight itself. */
const CLOCK_CHANGES = [
  ['America/New_York', '2026-03-06'],
  ['Europe/Berlin', '2026-10-23'],
  ['Australia/Lord_Howe', '2026-04-03'],
  ['America/Santiago', '2026-09-04'],
] as const;

test.each(CLOCK_CHANGES)('%s, from %s: each card is in the column of its due day', (zone, day) => {
  // Must come before the dates are parsed, because a date and time without an offset is read as
  // local time.
  vi.stubEnv('TZ', zone);
  // So late in the day, steps of 24 hours would miss a date: in New York, 72 hours after 6 March
  // 23:30 is 10 March 00:30, not 9 March.
  const now = Date.parse(`${day}T23:30`);
  const days = range(14).map((index) => format(addDays(now, index), 'yyyy-MM-dd'));
  const cards = days.map((dueDate) => ({ id: dueDate, dueDate }));
  const overdue = { id: 'overdue', dueDate: '2026-01-01' };
  const input = createInput({ duration: CustomViewDuration.DAYS_14 }, [...cards, overdue], { now });
  const groups = groupByDueDate(input);
  // Each column holds just the card named after its day. The overdue card would show up here as an
  // extra ID.
  expect(getCardIds(groups)).toEqual(days);
  expect(groups.map(({ heading }) => 'interval' in heading && heading.interval.title).slice(0, 3)).toEqual([
    '_.tasks.dueDate.today',
    '_.tasks.dueDate.tomorrow',
    `_.iso-weekday.${format(addDays(now, 2), 'i')}`,
  ]);
});

test.each(
  CLOCK_CHANGES.flatMap(([zone, day]) =>
    Object.values(IsoWeekday).map((weekStart) => [zone, day, weekStart] as const),
  ),
)('%s, around %s: weeks that start on day %i contain seven days', (zone, day, isoWeekStartDay) => {
  vi.stubEnv('TZ', zone);
  const now = Date.parse(`${day}T12:00`);
  // Finds the start of the week by walking back from today, independently of startOfWeek. From
  // Friday, 6 March 2026, a week that starts on Monday gives 2 March.
  const first = range(7)
    .map((index) => addDays(now, -index))
    .find((date) => Number(format(date, 'i')) === isoWeekStartDay) as Date;

  // Covers the 28 days of the four weeks plus one day on either side. The two outer days must not
  // appear in any column.
  const due = range(-1, 29).map((index) => {
    const id = format(addDays(first, index), 'yyyy-MM-dd');
    return { id, dueDate: id };
  });
  const upcoming = groupByDueDate(
    createInput({ duration: CustomViewDuration.WEEKS_4 }, due, { now, isoWeekStartDay }),
  );
  const ids = due.slice(1, -1).map(({ id }) => id);
  expect(getCardIds(upcoming)).toEqual(range(4).map((week) => ids.slice(week * 7, week * 7 + 7).join(' ')));

  // Completed in the first and in the last minute of each day of the last week.
  const completed = range(-7, 0).flatMap((index) => {
    // The end is one millisecond before the next day starts, which holds for days of any length.
    const start = startOfDay(addDays(first, index)).getTime();
    const end = startOfDay(addDays(first, index + 1)).getTime() - 1;
    return [start, end].map((isCheckedUpdateTime) => ({
      id: String(isCheckedUpdateTime),
      isCheckedUpdateTime,
    }));
  });
  // The period makes the columns weeks, and the predicate makes the subgroups days.
  const grouping = { taskGrouping: { period: 'month', predicate: 'time' } } as const;
  const [week, ...others] = groupCompletedByDate(createInput(grouping, completed, { now, isoWeekStartDay }));
  expect(others).toEqual([]);
  expect(week).toMatchObject({ heading: { interval: { title: 'CustomViewSection.last-week' } } });
  // The 14 cards, two for each day, must share seven subgroups.
  expect(new Set(week?.cards.map(({ subGroup }) => subGroup?.value)).size).toBe(7);
});

test('people have a column each, in the order of their names, and cards without a present member come last', () => {
  // The members are inserted in reverse order to show the sorting. The one without a name is
  // sorted by e-mail address, and its lower-case letter comes after the capitals of the other
  // names.
  const members = new Map(
    [member('cy', null), member('bo', 'Bo'), member('ada', 'Ada')].map((person) => [
      person.publicUserId,
      person,
    ]),
  );
  const cards = [
    { id: 'later', owners: ['ada'], dueDate: '2026-05-02' },
    { id: 'undated', owners: ['ada'] },
    { id: 'shared', owners: ['bo', 'ada'], dueDate: '2026-05-01' },
    { id: 'free', owners: [] },
    { id: 'stranger', owners: ['gone'] },
  ];
  const groups = groupByPeople(createInput({}, cards, { members }));
  expect(groups.map(({ id }) => id)).toEqual(['ada', 'bo', 'cy', 'unassigned']);
  // The shared card is in both owners' columns. Undated cards have equal keys and keep their input
  // order, as in the last column.
  expect(getCardIds(groups)).toEqual(['shared later undated', 'shared', '', 'free stranger']);

  // Completion times rise from 0 to 4000, so the expected order is the reverse of the list. The
  // card completed at 0 still counts as completed.
  const completed = cards.map((card, index) => ({ ...card, isCheckedUpdateTime: index * 1000 }));
  expect(getCardIds(groupCompletedByPeople(createInput({}, completed, { members })))).toEqual([
    'shared undated later',
    'shared',
    '',
    'stranger free',
  ]);
});

test('columns keep the stored order, and new ones come after them', () => {
  const groups = groupByPeople(
    createInput({}, [], {
      members: new Map(['ada', 'bo', 'cy'].map((id) => [id, member(id, id)])),
    }),
  );
  // The absent ID keeps its place in the stored order but yields no column, while the member not
  // yet stored is appended to both.
  const arranged = orderGroups(groups, ['cy', 'away', 'ada']);
  expect(arranged.groups.map(({ id }) => id)).toEqual(['cy', 'ada', 'bo']);
  expect(arranged).toMatchObject({ order: ['cy', 'away', 'ada', 'bo'], hasNewIds: true });
});

test('moving a column keeps the places of the columns that are absent', () => {
  // The absent column stays second, and the others fill the places around it in their new order.
  expect(reorderStoredIds(['cy', 'away', 'ada'], ['ada', 'bo', 'cy'])).toEqual(['ada', 'away', 'bo', 'cy']);
});

test('a custom period of one day contains the whole day', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // Mid-afternoon, so the result is right only if both bounds are widened to the edges of the
  // local day.
  const day = new Date('2026-03-08T15:00').toISOString();
  const view = createView({ timeTracker: { period: 'custom', after: day, before: day } });
  const [after, before] = calculateTimeTrackerCustomViewFromDate(view, Date.now());
  // The clocks skip an hour on this day.
  expect([new Date(after), before - after]).toEqual([new Date('2026-03-08T00:00'), 23 * 3_600_000 - 1]);
});
