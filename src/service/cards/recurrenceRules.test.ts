/*
 * Checks recurring cards from end to end: a service is started for the test, a signed-in device
 * pushes card records to it, and the due dates that the device then holds are compared with
 * worked-out ones. A next card comes about in two ways: a pushed change fires the rule's trigger,
 * or the periodic schedule finds a card that has become due. Date is faked throughout, so lateness
 * depends only on the times set here. The shared constants hold partial rules that are spread into
 * one another, with later fields replacing earlier ones.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { RecordData } from '../kinds/RecordKind';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

// Only Date is faked, so that real timers keep working for the requests between device and
// service. Months count from zero, so this is 28 March 2024, three days before the clocks go
// forward in Berlin.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2024, 2, 28) }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/**
 * Incomplete by itself: each test adds at least a type, a timezone and a trigger. The section must
 * have the id that createBoard uses, or the service falls back to the first section of the board.
 */
const RULE = { repeatEvery: 1, terminationType: null, fieldsToDuplicate: {}, createInSection: 'open' };

/**
 * The space, board and section are created from parent to child because each names the one before
 * by its id. The close is registered as soon as the service has started, so it also runs when a
 * later step or the test fails.
 */
async function createBoard(): Promise<TestDevice> {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({ section: [{ id: 'open', boardId: 'plan', name: 'Open' }] });
  return anna;
}

// Berlin is at UTC+1 on 28 March and at UTC+2 from 31 March. So 02:30 is 01:30Z at first and
// 00:30Z on 7 April, while 03:30 goes from 02:30Z to 01:30Z. On 31 March both series fall on
// 01:30Z.
test.each([
  // 02:30 does not exist in Berlin on 31 March, so only the first card is due at 03:30.
  ['02:30', '2024-03-28T01:30Z', '2024-04-07T00:30Z'],
  ['03:30', '2024-03-28T02:30Z', '2024-04-07T01:30Z'],
])(
  'a series at %s that begins on the day the clocks go forward keeps its time',
  async (_, chosen, second) => {
    const anna = await createBoard();
    const recurrence = {
      ...RULE,
      type: 'weekly',
      daysOfWeek: ['sun'],
      timezone: 'Europe/Berlin',
      trigger: { type: 'card_checked' },
    };
    // Calculating has a side effect: the service keeps the latest result for the user, including
    // how far the date was displaced from the chosen time.
    const calculate = (dueDate: string) =>
      anna.post('/calculate_first_occurrence', { dueDate, recurrenceConfig: recurrence });
    // The user tries 02:30 first in either case.
    await calculate('2024-03-28T01:30Z');
    // Both rows get the same first occurrence, so the pushed date can't show which time was
    // chosen. Only the stored calculation can, and this call must replace the one for 02:30.
    const { firstOccurrence: dueDate } = await calculate(chosen);
    await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate, recurrence }] });

    await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });

    expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual(['2024-03-31T01:30Z', second]);
  },
);

// At 12:00 UTC it is 21:00 in Tokyo and 05:00 in Los Angeles, so 1 June is the current day in
// both. The card due on 2 June must not count as due yet, whichever zone the machine is in.
test.each([
  ['Asia/Tokyo', 'America/Los_Angeles'],
  ['America/Los_Angeles', 'Asia/Tokyo'],
])('on a machine in %s, a due daily card from %s is repeated once', async (machineZone, timezone) => {
  vi.stubEnv('TZ', machineZone);
  // The interval functions must be faked before createBoard starts the service, or advancing the
  // clock would not run an interval that was set during the start.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: Date.UTC(2026, 5, 1, 12) });
  const anna = await createBoard();
  const recurrence = { ...RULE, type: 'daily', timezone, trigger: { type: 'card_due' } };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2026-06-01', recurrence }] });

  // Enough for about ten runs of the 30-second schedule. The first one moves the rule to the new
  // card, so the later ones must find nothing to repeat.
  vi.advanceTimersByTime(5 * 60_000);

  // The schedule created the next card, not a push by this device, so the device has to fetch it.
  await anna.pull();
  expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual(['2026-06-01', '2026-06-02']);
});

// In the second row, 09:00 to 17:00 in Berlin is 08:00Z to 16:00Z before the change and 07:00Z to
// 15:00Z after it. The local times stay, and the start remains five days before the due date.
test.each([
  ['2024-03-25', '2024-03-30', '2024-04-01 to 2024-04-06'],
  // The clocks go forward on 31 March.
  ['2024-03-25T08:00Z', '2024-03-30T16:00Z', '2024-04-01T07:00Z to 2024-04-06T15:00Z'],
])('the card after one from %s to %s lasts as long', async (startDate, dueDate, next) => {
  const anna = await createBoard();
  const rule = {
    type: 'weekly',
    daysOfWeek: ['sat'],
    timezone: 'Europe/Berlin',
    trigger: { type: 'card_checked' },
  };
  const card = { id: 'first', sectionId: 'open', startDate, dueDate, recurrence: { ...RULE, ...rule } };
  await anna.push({ card: [card] });
  await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });
  // Without a next card, the fallback makes the comparison fail with "undefined to undefined"
  // instead of throwing here.
  const { startDate: nextStart, dueDate: nextDue } = anna.all('card').find(({ id }) => id !== 'first') ?? {};
  expect(`${nextStart} to ${nextDue}`).toBe(next);
});

const SERIES = { ...RULE, timezone: 'UTC', trigger: { type: 'card_checked' } };
const monthly = (repeatBy: object) => ({ type: 'monthly', repeatBy });
const onWednesdays = (repeatEvery: number) => ({ type: 'weekly', daysOfWeek: ['wed'], repeatEvery });

// Moving a card doesn't move its series. A Friday card of a Monday and Friday series that is moved
// from 8 to 7 January continues on 11 January; counted from the 7th, it would be due on the 8th
// again. A move far ahead skips the dates it passes: from 6 January to 14 April, the fortnightly
// series goes on with 28 April. All dates lie years after the fake clock, so no series has to
// catch up.
test.each<[rule: object, dueDate: string, moves: string[], next: string]>([
  [onWednesdays(2), '2027-01-06T14:00Z', ['2027-01-05T14:00Z'], '2027-01-20T14:00Z'],
  [onWednesdays(2), '2027-01-20', ['2027-01-15'], '2027-02-03'],
  [onWednesdays(2), '2027-01-20', ['2027-01-28', '2027-01-12', '2027-01-11'], '2027-02-03'],
  [onWednesdays(2), '2027-01-06', ['2027-04-14'], '2027-04-28'],
  [{ type: 'weekly', daysOfWeek: ['mon', 'fri'] }, '2027-01-08', ['2027-01-07'], '2027-01-11'],
  [{ type: 'daily', repeatEvery: 3 }, '2027-01-06', ['2027-01-08'], '2027-01-09'],
  [monthly({ type: 'dayOfMonth', dayOfMonth: 1 }), '2027-02-01', ['2027-01-31'], '2027-03-01'],
  [
    monthly({ type: 'dayOfWeek', dayOfWeek: 'fri', dayOfWeekIndex: 1 }),
    '2027-01-01',
    ['2026-12-30'],
    '2027-02-05',
  ],
  [{ type: 'yearly' }, '2028-02-29', ['2028-03-02'], '2029-02-28'],
  // Another time on the intended day applies to the whole series, whatever happened before.
  [onWednesdays(1), '2027-01-06T14:00Z', ['2027-01-06T15:00Z'], '2027-01-13T15:00Z'],
  [onWednesdays(1), '2027-01-06T14:00Z', ['2027-01-05T14:00Z', '2027-01-06T15:00Z'], '2027-01-13T15:00Z'],
  [onWednesdays(1), '2027-01-06T14:00Z', ['2027-01-05T14:00Z', '2027-01-05T15:00Z'], '2027-01-13T14:00Z'],
  // The next card must not be due on the same day.
  [onWednesdays(1), '2027-01-06T14:00Z', ['2027-01-13'], '2027-01-20T14:00Z'],
  [onWednesdays(1), '2027-01-06T14:00Z', ['2027-01-13T10:00Z'], '2027-01-20T14:00Z'],
  [onWednesdays(1), '2027-01-06', ['2027-01-05T13:00Z', '2027-01-05T14:00Z'], '2027-01-13T14:00Z'],
])('a card with %j that is moved from %s to %j is next due on %s', async (rule, dueDate, moves, next) => {
  const anna = await createBoard();
  const recurrence = { ...SERIES, ...rule };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate, recurrence }] });
  // This copy has the rule without `displaced`. When it is pushed again, the service recognises
  // the same rule and takes the intended date from its stored one; otherwise the second move would
  // be measured from the first.
  const created = anna.get('card', 'first');

  // The client hasn't received what the service changed after the first move.
  for (const moved of moves) await anna.push({ card: [{ ...created, dueDate: moved }] });
  await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });

  expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual([moves.at(-1), next]);
});

// In the first case the intended date must be recorded before the trigger is handled. In the
// second, the card has no rule while it is moved, so the service can only remember 6 January with
// the repetition. Reopening brings the rule back with that date, and the next completion leads to
// 20 January.
test.each([
  ['completed in the same push', [{ dueDate: '2027-01-05', isChecked: true }]],
  [
    'reopened after it was completed by mistake',
    [{ isChecked: true }, { dueDate: '2027-01-05' }, { isChecked: false }, { isChecked: true }],
  ],
])('a moved card that is %s continues its series from the intended date', async (_, edits) => {
  const anna = await createBoard();
  const recurrence = { ...SERIES, ...onWednesdays(2) };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2027-01-06', recurrence }] });
  for (const edit of edits) await anna.push({ card: [{ ...anna.get('card', 'first'), ...edit }] });
  // Reopening takes back the next card of the first completion, so only active cards are compared.
  const live = anna.all('card').filter(({ status }) => status === 0);
  expect(live.map(({ dueDate }) => dueDate)).toEqual(['2027-01-05', '2027-01-20']);
});

// The item is due one day before the intended 6 January, so its copy is due one day before 13
// January. Measured from the moved date, 8 January, it would be three days early and land on the
// 10th.
test('the items of a card that was moved keep their distance to the intended date', async () => {
  const anna = await createBoard();
  const recurrence = { ...SERIES, ...onWednesdays(1), fieldsToDuplicate: { cardChecklist: true } };
  await anna.push({
    card: [{ id: 'first', sectionId: 'open', dueDate: '2027-01-06', recurrence }],
    cardChecklist: [{ id: 'steps', cardId: 'first', name: 'Steps' }],
    checklistItem: [{ id: 'mix', checklistId: 'steps', name: 'Mix', dueDate: '2027-01-05' }],
  });
  await anna.push({ card: [{ ...anna.get('card', 'first'), dueDate: '2027-01-08' }] });
  await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });
  expect(anna.all('checklistItem').map(({ dueDate }) => dueDate)).toEqual(['2027-01-05', '2027-01-12']);
});

// A date calculated by the service restarts the series, unlike a move. In the second row the rule
// is unchanged, and 13 January leads to 27 January; treated as a move, it would keep the old
// rhythm of 6 and 20 January.
test.each([
  ['another interval', onWednesdays(1), '2027-01-05', '2027-01-06', '2027-01-13'],
  ['only another date', onWednesdays(2), '2027-01-11', '2027-01-13', '2027-01-27'],
])('a series that is set to %s starts from there', async (_, edit, chosen, first, second) => {
  const anna = await createBoard();
  const recurrence = { ...SERIES, ...onWednesdays(2) };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2027-01-06', recurrence }] });
  const beforeMove = anna.get('card', 'first');
  await anna.push({ card: [{ ...beforeMove, dueDate: '2027-01-05' }] });

  const recurrenceConfig = { ...SERIES, ...edit };
  const input = { dueDate: chosen, recurrenceConfig };
  // Must come before the push: the service tells a newly set series from a moved card by comparing
  // the pushed date and rule with this stored calculation.
  const { firstOccurrence: dueDate } = await anna.post('/calculate_first_occurrence', input);
  // The response to the move was lost.
  await anna.push({ card: [{ ...beforeMove, dueDate, recurrence: recurrenceConfig }] });
  await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });

  expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual([first, second]);
});

const DAILY = { ...RULE, type: 'daily', timezone: 'UTC' };
const REMINDERS = [{ id: 'early', type: 'preset', value: 'oneDayBeforeInMorning' }];

// The card has no rule before the push, so the trigger is judged by the other fields that change
// with it. The first row also clears the reminders, as part of completing the card, and the next
// card must still get them.
test.each([
  ['checked', { isChecked: true, userReminders: null }, { type: 'card_checked' }],
  ['archived', { status: 1 }, { type: 'card_archived' }],
  ['moved', { sectionId: 'done' }, { type: 'card_moved_sections', sectionId: ['done'] }],
])('a card that is %s in the push that adds its rule is repeated once', async (_, edit, trigger) => {
  const anna = await createBoard();
  const card = { id: 'first', sectionId: 'open', dueDate: '2026-06-01', userReminders: REMINDERS };
  await anna.push({ section: [{ id: 'done', boardId: 'plan', name: 'Done' }], card: [card] });

  await anna.push({ card: [{ ...anna.get('card', 'first'), ...edit, recurrence: { ...DAILY, trigger } }] });

  const [first, ...next] = anna.all('card');
  // The rule has passed to the next card, so the old one can't trigger it again. The next card is
  // in "open" even if the first was moved to "done", because the rule names its section.
  expect(first).toMatchObject({ ...edit, recurrence: null });
  expect(next).toMatchObject([{ dueDate: '2026-06-02', sectionId: 'open', userReminders: REMINDERS }]);
});

test.each([
  ['stays on its board', 'open'],
  ['then moves to another board', 'there'],
])(
  'a card that is completed before it is due and %s hands its reminders on to the next card',
  async (_, targetSectionId) => {
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: Date.UTC(2026, 4, 30) });
    const anna = await createBoard();
    await anna.post('/me/boards/create', { id: 'other', spaceId: 'team', name: 'Other' });
    await anna.push({ section: [{ id: 'there', boardId: 'other', name: 'There' }] });
    // With this trigger, checking alone creates nothing. The next card comes from the schedule two
    // days later, when the reminders have long been removed from the first one.
    const recurrence = { ...DAILY, trigger: { type: 'card_due' } };
    const card = {
      id: 'first',
      sectionId: 'open',
      dueDate: '2026-06-01',
      userReminders: REMINDERS,
      recurrence,
    };
    await anna.push({ card: [card] });
    // The first time is a mistake.
    for (const isChecked of [true, false, true])
      await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked, userReminders: null }] });
    // The rule names "open", which is on the first board. Once the card is on the other board,
    // that section can't be used, and the next card goes to the first section there.
    await anna.post('/me/cards/move', { cardIds: ['first'], targetSectionId });
    vi.advanceTimersByTime(2 * 24 * 3_600_000);
    await anna.pull();
    expect(anna.all('card').filter(({ isChecked }) => !isChecked)).toMatchObject([
      { dueDate: '2026-06-02', userReminders: REMINDERS, sectionId: targetSectionId },
    ]);
  },
);

// With `card_due`, completing and archiving early creates the next card at once. Undoing only the
// archiving is enough to take it back, although the card remains checked.
test.each([
  ['checked', 'card_checked', { isChecked: true }, { isChecked: false }],
  ['archived', 'card_archived', { status: 1 }, { status: 0 }],
  [
    'completed before it was due, and then archived',
    'card_due',
    { isChecked: true, status: 1 },
    { status: 0 },
  ],
])(
  'a card that was %s by mistake goes on repeating, unless its next card is in use',
  async (_, type, edit, undo) => {
    const anna = await createBoard();
    const recurrence = { ...DAILY, trigger: { type } };
    const push = (id: string, change: object) =>
      anna.push({ card: [{ ...anna.get('card', id), ...change }] });
    const listCards = () =>
      anna
        .all('card')
        .filter(({ status }) => status === 0)
        .map(({ dueDate, recurrence }) => `${dueDate} ${recurrence ? 'repeats' : ''}`);
    await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2026-06-01', recurrence }] });
    await anna.push({ cardChecklist: [{ id: 'steps', cardId: 'first', name: 'Steps' }] });

    await push('first', edit);
    await push('first', undo);
    expect(listCards()).toEqual(['2026-06-01 repeats']);

    await push('first', edit);
    const next = anna.all('card').find(({ id, status }) => id !== 'first' && status === 0);
    // An edit makes the next card count as in use. Reopening the first card then leaves both, and
    // the rule stays with the next one so that the series doesn't run twice.
    await push(String(next?.id), { note: 'Bring the ladder' });
    await push('first', undo);
    expect(listCards()).toEqual(['2026-06-01 ', '2026-06-02 repeats']);
  },
);

test('a card that is checked before its first push is repeated, but its checked duplicate is not', async () => {
  const anna = await createBoard();
  const recurrence = { ...DAILY, trigger: { type: 'card_checked' } };
  const card = { sectionId: 'open', dueDate: '2026-06-01', isChecked: true };
  await anna.push({ card: [{ ...card, id: 'first', recurrence }] });
  // A set, so that the order of the two cards doesn't matter.
  const dueDates = new Set(anna.all('card').map(({ dueDate }) => dueDate));
  expect(dueDates).toEqual(new Set(['2026-06-01', '2026-06-02']));

  // A rule that is set on a checked card waits for the next time that it is checked, also in a copy.
  await anna.push({ card: [{ ...anna.get('card', 'first'), recurrence }] });
  await anna.post('/me/cards/duplicate', {
    cardId: 'first',
    targetSectionId: 'open',
    card: { name: 'Copy', position: null },
  });
  await anna.pull();
  // The first card, its one repetition and the copy. A fourth would mean that the newly set rule
  // or the copy had fired.
  expect(anna.all('card')).toHaveLength(3);
});

const DAY = 86_400_000;
const weekly = (...daysOfWeek: string[]) => ({ type: 'weekly', weekStartOn: 'mon', daysOfWeek });
const RULES = {
  daily: { type: 'daily' },
  'every three days': { type: 'daily', repeatEvery: 3 },
  'on weekdays': weekly('mon', 'tue', 'wed', 'thu', 'fri'),
  'every other Tuesday': { ...weekly('tue'), repeatEvery: 2 },
  'on the 31st': monthly({ type: 'dayOfMonth', dayOfMonth: 31 }),
  'on the last Friday': monthly({ type: 'dayOfWeek', dayOfWeek: 'fri', dayOfWeekIndex: -1 }),
  yearly: { type: 'yearly' },
};

// At 11:30 UTC on 1 March it is already 2 March in Kiritimati, so a date that is still ahead in
// one zone can be today in another.
test.each(['America/Los_Angeles', 'Europe/Berlin', 'Asia/Kolkata', 'Pacific/Kiritimati'])(
  'in %s, a late series of any kind gets exactly one next card, which is due after now',
  async (timezone) => {
    // Yesterday was 29 February.
    const now = Date.UTC(2024, 2, 1, 11, 30);
    vi.setSystemTime(now);
    const anna = await createBoard();
    const cards: RecordData[] = [];
    for (const [name, fields] of Object.entries(RULES)) {
      for (const daysLate of [1, 2, 17, 400]) {
        // Cutting the ISO string after 10 or 16 characters gives a date alone or a time to the
        // minute without its "Z".
        for (const length of ['yyyy-MM-dd'.length, 'yyyy-MM-ddTHH:mm'.length]) {
          for (const type of ['card_due', 'card_checked']) {
            cards.push({
              id: `card${cards.length}`,
              name: `${name}, ${daysLate} days late, ${type}, ${length}`,
              sectionId: 'open',
              dueDate: new Date(now - daysLate * DAY).toISOString().slice(0, length),
              recurrence: { ...RULE, timezone, ...fields, trigger: { type } },
            });
          }
        }
      }
    }
    await anna.push({ card: cards });
    // This fires the `card_checked` rules at once. The `card_due` cards are only completed by it
    // and wait for the schedule, which repeats checked cards too.
    await anna.push({ card: cards.map(({ id }) => ({ ...anna.get('card', id), isChecked: true })) });
    // Each request also runs the periodic tasks.
    for (const minutes of [1, 2, 3]) await anna.post('/__test/config', { now: now + minutes * 60_000 });

    await anna.pull();
    // The Swedish locale writes dates as yyyy-MM-dd, so they can be compared with due dates as
    // strings.
    const today = new Intl.DateTimeFormat('sv', { timeZone: timezone }).format(now);
    const created = anna.all('card').filter(({ id }) => cards.every((card) => card.id !== id));
    // A next card inherits the name, and each name is unique among the originals. Equal sorted
    // lists therefore prove one next card for each, and a failure names the combination.
    expect(created.map(({ name }) => name).sort()).toEqual(cards.map(({ name }) => name).sort());
    // A card due today without a time also counts as late, since the next one must fall on a later
    // day.
    const isLate = ({ dueDate }: RecordData) =>
      String(dueDate).includes('T') ? Date.parse(`${dueDate}Z`) <= now : String(dueDate) <= today;
    expect(created.filter(isLate)).toEqual([]);
  },
);

// The run on 5 April at 08:00 skips the missed days and creates the card for 09:00 that day. At
// 08:30 it isn't due yet, so nothing happens until the run on 6 April.
test('a daily card gets one next card for a week in which the service did not run', async () => {
  const anna = await createBoard();
  const recurrence = { ...DAILY, trigger: { type: 'card_due' } };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2024-03-29T09:00Z', recurrence }] });
  // The periodic tasks run for the first time on 5 April, and on the next day.
  for (const now of ['2024-04-05T08:00Z', '2024-04-05T08:30Z', '2024-04-06T08:00Z'])
    await anna.post('/__test/config', { now: Date.parse(now) });
  await anna.pull();
  const dueDates = anna.all('card').map(({ dueDate }) => dueDate);
  expect(dueDates).toEqual(['2024-03-29T09:00Z', '2024-04-05T09:00Z', '2024-04-06T09:00Z']);
});

// Skipped days don't use up occurrences: 1 April, 20 April and 11 May are the three. With an end
// on 1 May, the run on 10 May creates nothing, as 11 May is too late. With an end on 19 April,
// even the first successor, 20 April, is past it.
test.each([
  [{ terminationType: 'occurrences', terminationOccurrences: 3 }, ['2024-04-20', '2024-05-11']],
  [{ terminationType: 'date', terminationDate: '2024-05-01' }, ['2024-04-20']],
  [{ terminationType: 'date', terminationDate: '2024-04-19' }, []],
])('a late series that ends with %j continues on %j', async (end, expected) => {
  const anna = await createBoard();
  const recurrence = { ...DAILY, ...end, trigger: { type: 'card_due' } };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2024-04-01', recurrence }] });
  for (const now of ['2024-04-19', '2024-05-10', '2024-06-01'])
    await anna.post('/__test/config', { now: Date.parse(now) });
  await anna.pull();
  expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual(['2024-04-01', ...expected]);
});
