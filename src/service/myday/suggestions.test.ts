/*
 * Runs the suggestions route against a real service: each test starts its own, signs in a device,
 * pushes records and checks what comes back. Where suggestions are requested, the service's clock
 * is first set to a moment in May 2099, and due dates and entries are placed relative to the
 * user's day at that moment. The last test leaves suggestions aside and checks how pushes of the
 * same entry are merged.
 */
import { afterAll, expect, onTestFinished, test, vi } from 'vitest';
import { MyDayObjectType, MyDayVisibility } from '../kinds/enums';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

const HOUR = 3_600_000;

// The user is in UTC. The machine is ahead of UTC, so that reading a day in the wrong time zone fails.
vi.stubEnv('TZ', 'Asia/Tokyo');
afterAll(() => vi.unstubAllEnvs());

test("suggests yesterday's unfinished entries and due items, except those the user filtered out", async () => {
  const service = await startService({ hasTestControls: true });
  const anna = await TestDevice.signIn(service.origin);
  // The service's clock only moves forward, so the date has to be in the future.
  const noon = Date.parse('2099-05-06T12:00Z');
  await anna.post('/__test/config', { now: noon });
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  const categoryId = anna.all('category')[0]?.id;
  // Cards store their due date as text, here the whole day "2099-05-06", while tasks store
  // milliseconds.
  const day = new Date(noon).toISOString().slice(0, 10);
  // With no reset time set, yesterday is all of 5 May, so both entries at noon fall into it.
  // 'left' is still suggested because only DISMISSED entries are skipped, not AUTO_DISMISSED ones.
  // 'next-week' is due on 14 May, past the end of tomorrow, and 'theirs' has no owner.
  await anna.push({
    category: [{ id: 'boring', name: 'Boring' }],
    task: [
      { id: 'late', categoryId, dueDate: noon - 48 * HOUR },
      { id: 'today', categoryId, dueDate: noon + HOUR },
      { id: 'tomorrow', categoryId, dueDate: noon + 24 * HOUR },
      { id: 'next-week', categoryId, dueDate: noon + 200 * HOUR },
      { id: 'left', categoryId },
      // More than are suggested at once: they must not take the place of the others.
      ...Array.from({ length: 40 }, (_, index) => ({
        id: `tax-${index}`,
        categoryId: 'boring',
        dueDate: noon,
      })),
    ],
    myDayEntry: [
      {
        id: 'entry',
        referencedObjectId: 'left',
        date: noon - 24 * HOUR,
        visibilityStatus: MyDayVisibility.AUTO_DISMISSED,
      },
      {
        id: 'entry2',
        referencedObjectId: 'completed-by-colleague',
        referencedObjectType: MyDayObjectType.CARD,
        date: noon - 24 * HOUR,
      },
    ],
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    card: [
      { id: 'mine', sectionId: 'open', dueDate: day, owners: [anna.userId] },
      { id: 'theirs', sectionId: 'open', dueDate: day },
      { id: 'completed-by-colleague', sectionId: 'open', isChecked: true },
    ],
  });
  // The query takes 30 tasks, the latest of those due before tomorrow first. If the 'boring' ones
  // were removed only afterwards, 'today' at 13:00 and 29 of the 40 at 12:00 would fill it, and
  // 'late' and 'tomorrow' would be lost.
  await anna.request('PUT', '/me', { myDaySuggestionFilters: { category: ['boring'] } });

  const { body } = await anna.request('GET', '/me/my_day/suggestions?language=en&date=010124');

  // The order counts too: 'mine' has no time, so it is due at midnight and precedes 'today' at
  // 13:00.
  expect(body).toEqual([
    {
      referencedObjectId: 'left',
      referencedObjectType: MyDayObjectType.TASK,
      cause: 'You planned it yesterday',
      shortcuts: ['from_yesterday'],
    },
    {
      referencedObjectId: 'mine',
      referencedObjectType: MyDayObjectType.CARD,
      cause: 'Due today',
      shortcuts: ['due_today'],
    },
    {
      referencedObjectId: 'today',
      referencedObjectType: MyDayObjectType.TASK,
      cause: 'Due today',
      shortcuts: ['due_today'],
    },
    {
      referencedObjectId: 'late',
      referencedObjectType: MyDayObjectType.TASK,
      cause: expect.stringMatching(/^Overdue since \w+day$/),
      shortcuts: [],
    },
    {
      referencedObjectId: 'tomorrow',
      referencedObjectType: MyDayObjectType.TASK,
      cause: 'Due tomorrow',
      shortcuts: [],
    },
  ]);
  await service.close();
});

test('"yesterday" ends at the user\'s reset time, and an object belongs to the shortcuts of all its causes', async () => {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  const noon = Date.parse('2099-05-06T12:00Z');
  await anna.post('/__test/config', { now: noon });
  await anna.request('PUT', '/me', { myDayConfig: { myDayResetHourOfDay: '0400' } });
  const categoryId = anna.all('category')[0]?.id;
  // With a reset at 04:00, yesterday runs from 5 May 04:00 to 6 May 04:00. The dates are 6 May
  // 02:00, which is inside, and 5 May 02:00, which is too early. A reset at midnight would swap
  // the two results.
  const planned = { 'last-night': noon - 10 * HOUR, 'the-night-before': noon - 34 * HOUR };
  await anna.push({
    task: [
      { id: 'last-night', categoryId, dueDate: noon },
      { id: 'the-night-before', categoryId },
    ],
    myDayEntry: Object.entries(planned).map(([id, date]) => ({
      id: `${id}-entry`,
      referencedObjectId: id,
      date,
    })),
  });

  const { body } = await anna.request('GET', '/me/my_day/suggestions');

  // `toMatchObject` also compares the lengths of arrays, so this proves that 'the-night-before' is
  // absent.
  expect(body).toMatchObject([
    { referencedObjectId: 'last-night', shortcuts: ['from_yesterday', 'due_today'] },
  ]);
});

test("the reasons are in the page's language and the user's time zone, and missing tasks and cards are left out", async () => {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  const noon = Date.parse('2099-05-06T12:00Z');
  await anna.post('/__test/config', { now: noon });
  const categoryId = anna.all('category')[0]?.id;
  // Noon yesterday lies within the window, so these entries are found and are dropped only because
  // no record has the ID 'gone'.
  const entry = { date: noon - 24 * HOUR };
  await anna.push({
    // It is Monday evening for the user, and Tuesday morning for the machine.
    task: [{ id: 'late', categoryId, dueDate: Date.parse('2099-05-04T20:00Z') }],
    myDayEntry: [
      { ...entry, id: 'card', referencedObjectId: 'gone', referencedObjectType: MyDayObjectType.CARD },
      { ...entry, id: 'task', referencedObjectId: 'gone', referencedObjectType: MyDayObjectType.TASK },
    ],
  });

  // 'tlh' is not in the table of texts, so both the phrase and the weekday must be English.
  for (const [language, cause] of [
    ['de', 'Überfällig: Montag'],
    ['zh-CN', '已逾期: 星期一'],
    ['tlh', 'Overdue since Monday'],
  ]) {
    const { body } = await anna.request('GET', `/me/my_day/suggestions?language=${language}`);
    expect(body).toMatchObject([{ referencedObjectId: 'late', cause }]);
  }
});

// In the first row it is 20:10 on 3 May in New York and the task was due at 19:50, although UTC
// has already reached 4 May. In the third row, Berlin is at 00:10 on 4 May and would call the task
// overdue, but in the page's zone, New York, it is 18:10 on 3 May. So the zone in the request has
// to win over the stored one.
test.each([
  ['America/New_York', null, '2099-05-04T00:10Z'],
  ['Asia/Tokyo', null, '2099-05-04T00:10Z'],
  ['America/New_York', 'Europe/Berlin', '2099-05-03T22:10Z'],
])(
  'what was due 20 minutes ago in %s is due today, even if the stored time zone is %s',
  async (zone, stored, now) => {
    const service = await startService({ hasTestControls: true });
    onTestFinished(() => service.close());
    const anna = await TestDevice.signIn(service.origin);
    await anna.post('/__test/config', { now: Date.parse(now) });
    if (stored) await anna.request('PUT', '/me', { timezone: stored });
    const dueDate = Date.parse(now) - HOUR / 3;
    await anna.push({ task: [{ id: 'late', categoryId: anna.all('category')[0]?.id, dueDate }] });
    const { body } = await anna.request('GET', `/me/my_day/suggestions?timezone=${zone}`);
    expect(body).toMatchObject([{ cause: 'Due today', shortcuts: ['due_today'] }]);
  },
);

// Tomorrow is 7 May in both zones. It ends at 04:00 UTC on 8 May in New York and at 15:00 UTC on 7
// May in Tokyo; the two times of each row are an hour before and after that.
test.each([
  ['America/New_York', '2099-05-08T03:00Z', '2099-05-08T05:00Z'],
  ['Asia/Tokyo', '2099-05-07T14:00Z', '2099-05-07T16:00Z'],
])(
  'in %s, a card that is due late tomorrow is suggested, but not one for the night after',
  async (zone, late, after) => {
    const service = await startService({ hasTestControls: true });
    onTestFinished(() => service.close());
    const anna = await TestDevice.signIn(service.origin);
    await anna.post('/__test/config', { now: Date.parse('2099-05-06T12:00Z') });
    await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
    await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
    // A date without a time means a day in the user's zone. Read as UTC, '2099-05-08' would be
    // 20:00 on 7 May in New York, and 'whole-day-after' would wrongly be suggested.
    const dueDates = { late, after, 'whole-day': '2099-05-07', 'whole-day-after': '2099-05-08' };
    await anna.push({
      section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
      card: Object.entries(dueDates).map(([id, dueDate]) => ({
        id,
        sectionId: 'open',
        dueDate,
        owners: [anna.userId],
      })),
    });
    const { body } = await anna.request('GET', `/me/my_day/suggestions?timezone=${zone}`);
    expect(body).toMatchObject([
      { referencedObjectId: 'whole-day', cause: 'Due tomorrow' },
      { referencedObjectId: 'late', cause: 'Due tomorrow' },
    ]);
  },
);

// The third push combines an outdated date with a new position. The date is refused but the
// position is kept, so the entry is merged field by field and not rejected as a whole.
test("a device that hasn't seen an entry's new date can't set it back", async () => {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  const entry = { id: 'entry', referencedObjectId: 'task' };
  await anna.push({ task: [{ id: 'task' }], myDayEntry: [{ ...entry, date: 1000 }] });
  await anna.push({ myDayEntry: [{ ...entry, date: 5000 }] });
  await anna.push({ myDayEntry: [{ ...entry, date: 1000, position: '9000' }] });
  expect(anna.all('myDayEntry')).toMatchObject([{ date: 5000, position: '9000' }]);
});
