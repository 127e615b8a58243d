import { beforeEach, expect, test } from 'vitest';
import type { RecordData } from '../kinds/RecordKind';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

const service = await startTestService();

let anna: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  await anna.request('PUT', '/me', { timezone: 'America/New_York' });
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await anna.push({ section: [{ id: 'open', boardId: 'plan', name: 'Open' }] });
});

const getDates = (id: string) => {
  const { startDate, dueDate } = anna.get('card', id) ?? {};
  return `${startDate ?? 'none'} to ${dueDate ?? 'none'}`;
};

const SPAN = { startDate: '2031-03-05', dueDate: '2031-03-10' };

test.each<[string, RecordData, string]>([
  ['an earlier due date', { dueDate: '2031-03-04' }, 'none to 2031-03-04'],
  ['a due date on the first day', { dueDate: '2031-03-05' }, '2031-03-05 to 2031-03-05'],
  // In New York it is still 4 March, and in the next row already 5 March.
  ['an earlier due time', { dueDate: '2031-03-05T04:00Z' }, 'none to 2031-03-05T04:00Z'],
  ['a due time on the first day', { dueDate: '2031-03-05T06:00Z' }, '2031-03-05 to 2031-03-05T06:00Z'],
  ['a later start date', { startDate: '2031-03-11' }, 'none to 2031-03-10'],
  ['no due date', { dueDate: null }, 'none to none'],
  ['a due date that is no date', { dueDate: 'soon' }, '2031-03-05 to 2031-03-10'],
  ['a day that does not exist', { dueDate: '2031-13-01' }, '2031-03-05 to 2031-03-10'],
])('a card that gets %s is stored with dates in order', async (_, edit, expected) => {
  await anna.push({ card: [{ id: 'paint', sectionId: 'open', name: 'Paint', ...SPAN }] });
  const pushed = { ...anna.get('card', 'paint'), ...edit };
  await anna.push({ card: [pushed] });
  expect(getDates('paint')).toBe(expected);
  // Without new update times, clients would keep the values that they have pushed.
  const stored = anna.get('card', 'paint') as RecordData;
  for (const field of ['startDate', 'dueDate'])
    if (stored[field] !== (pushed as RecordData)[field])
      expect(stored[`${field}UpdateTime`]).toBeGreaterThan(
        Number((pushed as RecordData)[`${field}UpdateTime`]),
      );
});

test('before the time zone of a user is known, only a start date that is too late everywhere is removed', async () => {
  const ben = await TestDevice.signIn(service.origin, 'ben@example.com');
  await ben.post('/me/spaces/create', { id: 'home', name: 'Home' });
  await ben.post('/me/boards/create', { id: 'garden', spaceId: 'home', name: 'Garden' });
  const card = { sectionId: 'beds', dueDate: '2031-03-04T23:00Z' };
  await ben.push({
    section: [{ id: 'beds', boardId: 'garden', name: 'Beds' }],
    card: [
      { ...card, id: 'dig', startDate: '2031-03-05' },
      { ...card, id: 'sow', startDate: '2031-03-06' },
    ],
  });
  expect(ben.all('card').map(({ startDate }) => startDate)).toEqual(['2031-03-05', null]);
});

test('a new card with only a start date is due on that day', async () => {
  await anna.push({ card: [{ id: 'paint', sectionId: 'open', name: 'Paint', startDate: '2031-03-05' }] });
  expect(getDates('paint')).toBe('2031-03-05 to 2031-03-05');
});

test('an automation that removes the due date also removes the start date and ends the series', async () => {
  const recurrence = {
    type: 'daily',
    repeatEvery: 1,
    terminationType: null,
    timezone: 'UTC',
    trigger: { type: 'card_checked' },
    fieldsToDuplicate: {},
    createInSection: 'open',
  };
  await anna.push({
    section: [{ id: 'done', boardId: 'plan', name: 'Done' }],
    card: [{ id: 'paint', sectionId: 'open', name: 'Paint', ...SPAN, recurrence }],
  });
  await anna.post('/me/boards/automations/save', {
    automationId: 'undate',
    boardId: 'plan',
    trigger: { type: 'card_moved_sections', filterConfig: { sectionId: ['done'] } },
    actions: [{ type: 'remove_due_date' }],
  });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), sectionId: 'done' }] });
  expect([getDates('paint'), anna.get('card', 'paint')?.recurrence]).toEqual(['none to none', null]);
});
