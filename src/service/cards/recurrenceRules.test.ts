import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

const RULE = { repeatEvery: 1, terminationType: null, fieldsToDuplicate: {}, createInSection: 'open' };

async function createBoard(): Promise<TestDevice> {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({ section: [{ id: 'open', boardId: 'plan', name: 'Open' }] });
  return anna;
}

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
    const calculate = (dueDate: string) =>
      anna.post('/calculate_first_occurrence', { dueDate, recurrenceConfig: recurrence });
    // The user tries 02:30 first in either case.
    await calculate('2024-03-28T01:30Z');
    const { firstOccurrence: dueDate } = await calculate(chosen);
    await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate, recurrence }] });

    await anna.push({ card: [{ ...anna.get('card', 'first'), isChecked: true }] });

    expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual(['2024-03-31T01:30Z', second]);
  },
);

test.each([
  ['Asia/Tokyo', 'America/Los_Angeles'],
  ['America/Los_Angeles', 'Asia/Tokyo'],
])('on a machine in %s, a due daily card from %s is repeated once', async (machineZone, timezone) => {
  vi.stubEnv('TZ', machineZone);
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'], now: Date.UTC(2026, 5, 1, 12) });
  const anna = await createBoard();
  const recurrence = { ...RULE, type: 'daily', timezone, trigger: { type: 'card_due' } };
  await anna.push({ card: [{ id: 'first', sectionId: 'open', dueDate: '2026-06-01', recurrence }] });

  vi.advanceTimersByTime(5 * 60_000);

  await anna.pull();
  expect(anna.all('card').map(({ dueDate }) => dueDate)).toEqual(['2026-06-01', '2026-06-02']);
});

const DAILY = { ...RULE, type: 'daily', timezone: 'UTC' };
const REMINDERS = [{ id: 'early', type: 'preset', value: 'oneDayBeforeInMorning' }];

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
  expect(first).toMatchObject({ ...edit, recurrence: null });
  expect(next).toMatchObject([{ dueDate: '2026-06-02', sectionId: 'open', userReminders: REMINDERS }]);
});

test('a card that is checked before its first push is repeated, but its checked duplicate is not', async () => {
  const anna = await createBoard();
  const recurrence = { ...DAILY, trigger: { type: 'card_checked' } };
  const card = { sectionId: 'open', dueDate: '2026-06-01', isChecked: true };
  await anna.push({ card: [{ ...card, id: 'first', recurrence }] });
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
  expect(anna.all('card')).toHaveLength(3);
});
