/*
 * Exercises the time tracking routes over HTTP against one running service, along with the reports
 * and exports built from tracked time and completed cards. Before each test, anna creates a space
 * and a board with two cards, and bob joins both as a plain member, so the tests can compare what
 * each may do. Requests go through a test device, which also pulls, pushes and holds synced
 * records. That lets a test check both a route's response and what reaches the user's record
 * through sync.
 */
import { beforeEach, expect, test } from 'vitest';
import { ErrorCode } from '../http/ErrorCode';
import { CardStatus } from '../kinds/enums';
import { startTestService } from '../testing/startTestService';
import { TestDevice } from '../testing/TestDevice';

/**
 * Started once for the whole file, before any hook runs, because signing in needs its origin.
 */
const service = await startTestService();
let anna: TestDevice;
let bob: TestDevice;

beforeEach(async () => {
  anna = await TestDevice.signIn(service.origin);
  // Bob must be signed in before the board is created, since the board's member list uses his user
  // ID, whereas the space invitation uses his e-mail address.
  bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  await anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
  const invited = [{ memberEmail: 'bob@example.com', permission: 'MEMBER' }];
  await anna.post('/me/spaces/members/add', { spaceId: 'team', members: invited });
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan', members });
  await anna.push({
    section: [{ id: 'open', boardId: 'plan', name: 'Open' }],
    card: [
      { id: 'paint', sectionId: 'open', name: 'Paint' },
      { id: 'sand', sectionId: 'open', name: 'Sand' },
    ],
  });
});

/**
 * Reduces a POST to its status code, for cases where only acceptance or refusal matters.
 */
const statusOf = async (device: TestDevice, path: string, body: object) =>
  (await device.request('POST', path, body)).status;

test('allows one running tracker per user and syncs it in the user record', async () => {
  await bob.pull();
  await bob.connect();
  const started = await bob.post('/me/time_trackers/start', { cardId: 'paint' });
  // The start route also writes the entry to bob's user record, so the test waits for the sync
  // message before looking at that record.
  await bob.receive('syncFetch');
  expect(bob.all('user')).toMatchObject([
    { activeTimeTracker: { id: started.id, cardId: 'paint', stopTime: null } },
  ]);
  // This has to be a different card: starting again on "paint" would return the running entry
  // instead of a conflict.
  expect(await bob.request('POST', '/me/time_trackers/start', { cardId: 'sand' })).toMatchObject({
    status: 409,
    body: { error_code: ErrorCode.TIME_TRACKER_RUNNING },
  });

  const stopped = await bob.post('/me/time_trackers/stop', { cardId: 'paint' });

  // The comparison is strict, so the start and stop requests must be given different times by the
  // service.
  expect(stopped.stopTime).toBeGreaterThan(started.startTime);
  await bob.receive('syncFetch');
  expect(bob.all('user')).toMatchObject([{ activeTimeTracker: null }]);
});

test('a client that does not know yet that a card has moved to another board still tracks time on it', async () => {
  await anna.post('/me/boards/create', { id: 'done', spaceId: 'team', name: 'Done' });
  await anna.push({ section: [{ id: 'archive', boardId: 'done', name: 'Archive' }] });
  await bob.post('/me/time_trackers/start', { cardId: 'paint' });
  // The new board does not name bob as a member. He can still stop his tracker, because the stop
  // route only compares the card with his running entry and asks for no board permission.
  await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'archive' });

  const stopped = await bob.post('/me/time_trackers/stop', { cardId: 'paint' });
  // Uses the old card ID as well. The start time of 5000 lies far before bob's, so this entry is
  // expected first in the list below although it is added last.
  await anna.post('/me/time_trackers/add', {
    cardId: 'paint',
    memberPuid: anna.userId,
    startTime: 5000,
    duration: 60,
  });

  await bob.pull();
  expect(bob.all('user')).toMatchObject([{ activeTimeTracker: null }]);
  // The move gives the card a new ID, so it is looked up by name.
  const [moved] = await anna.pull().then(() => anna.all('card').filter(({ name }) => name === 'Paint'));
  // The old and the new ID must both lead to the same list of entries.
  for (const cardId of ['paint', moved?.id]) {
    const { trackers } = (await anna.request('GET', `/me/time_trackers?cardId=${cardId}`)).body;
    expect(trackers).toMatchObject([
      { publicUserId: anna.userId },
      { id: stopped.id, stopTime: stopped.stopTime },
    ]);
  }
});

test("members can change only their own time entries, while admins can change anyone's", async () => {
  const entry = { cardId: 'paint', startTime: 1_700_000_000_000, duration: 90 };
  expect(await statusOf(bob, '/me/time_trackers/add', { ...entry, memberPuid: anna.userId })).toBe(403);
  const own = await bob.post('/me/time_trackers/add', { ...entry, memberPuid: bob.userId });
  const annas = await anna.post('/me/time_trackers/add', { ...entry, memberPuid: anna.userId });
  expect(await statusOf(bob, '/me/time_trackers/delete', { id: annas.id })).toBe(403);
  // Anna edits an entry that belongs to bob. The edit keeps the start and moves the end:
  // 1_700_000_000_000 plus 60 seconds gives the stop time 1_700_000_060_000 expected below,
  // instead of the original 1_700_000_090_000.
  await anna.post('/me/time_trackers/edit', { id: own.id, duration: 60 });

  expect((await bob.request('GET', '/me/time_trackers?cardId=paint')).body).toMatchObject({
    trackers: [{ publicUserId: bob.userId, stopTime: 1_700_000_060_000 }, { publicUserId: anna.userId }],
    userInfo: { [bob.userId]: { name: 'bob', email: 'bob@example.com' } },
  });
});

test('a deleted time entry can be deleted again, but says that it is gone when it is changed', async () => {
  const entry = { cardId: 'paint', memberPuid: anna.userId, startTime: 5000, duration: 60 };
  const { id } = await anna.post('/me/time_trackers/add', entry);
  // The second round finds no entry, and the delete route returns before it checks anything else.
  for (const _ of [1, 2]) await anna.post('/me/time_trackers/delete', { id });
  expect(await statusOf(anna, '/me/time_trackers/edit', { id, duration: 90 })).toBe(410);
});

test('a time entry that is sent twice with the same ID is added once', async () => {
  const entry = { cardId: 'paint', memberPuid: anna.userId, startTime: 5000, duration: 60, entryId: 'first' };
  await anna.post('/me/time_trackers/add', entry);
  // The different start time shows that the entry ID alone decides: the stored entry is returned
  // and the new values are ignored.
  await anna.post('/me/time_trackers/add', { ...entry, startTime: 6000 });
  // Apart from the ID, this repeats the first request exactly, and it must still create a separate
  // entry.
  await anna.post('/me/time_trackers/add', { ...entry, entryId: 'second' });
  const { trackers } = (await anna.request('GET', '/me/time_trackers?cardId=paint')).body;
  expect(trackers.map(({ id }: { id: string }) => id)).toEqual(['first', 'second']);
  // Sends the ID "first" again, but for another card. That is refused rather than answered with
  // the entry of "paint".
  expect(await statusOf(anna, '/me/time_trackers/add', { ...entry, cardId: 'sand' })).toBe(403);
});

test('returns reports through background jobs that only the requesting user can read', async () => {
  await anna.post('/me/time_trackers/add', {
    cardId: 'sand',
    memberPuid: anna.userId,
    startTime: 5000,
    duration: 1,
  });
  await anna.push({ cardChecklist: [{ id: 'list', cardId: 'paint', name: 'Colours' }] });
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  // Archived in a separate push after being checked, so the report has to include a completed card
  // even when it is archived.
  await anna.push({ card: [{ ...anna.get('card', 'paint'), status: CardStatus.ARCHIVED }] });

  const completed = await anna.post('/me/custom_views/completed_tasks', { boardIds: ['plan'], after: 0 });
  expect(completed).toMatchObject({ polling_interval: 1, total_timeout: 10 });
  const path = `/me/background_tasks/${completed.task_id}`;
  expect((await anna.request('GET', path)).body).toMatchObject({
    cards: [{ id: 'paint', status: CardStatus.ARCHIVED }],
    card_checklists: [{}],
  });
  // Bob belongs to the board that the report covers, yet the job is reported to him as not found.
  expect((await bob.request('GET', path)).status).toBe(404);

  // The entry on "sand" starts at 5000 and so falls between these limits.
  const query = { boardIds: ['plan'], after: 0, before: 6000 };
  const times = await anna.post('/me/custom_views/time_tracking', query);
  expect((await anna.request('GET', `/me/background_tasks/${times.task_id}`)).body.trackers).toMatchObject([
    { cardId: 'sand' },
  ]);
  expect(await statusOf(bob, '/me/custom_views/time_tracking', { ...query, boardIds: ['other'] })).toBe(404);
});

test('a card that was completed before it moved to another board is reported with the day of its completion', async () => {
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true }] });
  // Read before the move, so that the report can be compared with the original completion time.
  const completedAt = anna.get('card', 'paint')?.isCheckedUpdateTime;
  await anna.post('/me/boards/create', { id: 'next', spaceId: 'team', name: 'Next' });
  await anna.push({ section: [{ id: 'inbox', boardId: 'next', name: 'Inbox' }] });
  await anna.post('/me/cards/move', { cardIds: ['paint'], targetSectionId: 'inbox' });

  const job = await anna.post('/me/custom_views/completed_tasks', { boardIds: ['next'], after: 0 });
  expect((await anna.request('GET', `/me/background_tasks/${job.task_id}`)).body.cards).toMatchObject([
    { name: 'Paint', isCheckedUpdateTime: completedAt },
  ]);
});

test("exports dates in the user's time zone, and completed cards newest first", async () => {
  await anna.request('PUT', '/me', { timezone: 'America/Los_Angeles' });
  // In Los Angeles, eight hours behind UTC on this date, this is 18:00 on 2 March, so the export
  // must show the previous day. The duration of 3900 seconds appears as 1:05:00.
  const startTime = Date.parse('2026-03-03T02:00Z');
  await anna.post('/me/time_trackers/add', {
    cardId: 'sand',
    memberPuid: anna.userId,
    startTime,
    duration: 3900,
  });
  // A due date with a time is converted to the user's zone and becomes 2026-03-01 18:00. The one
  // below has only a day, which must stay as it is.
  const dueDate = '2026-03-02T02:00Z';
  await anna.push({ card: [{ ...anna.get('card', 'paint'), isChecked: true, dueDate }] });
  // Pushed separately and after "paint", so that "sand" is the more recently completed card and
  // comes first in the export.
  await anna.push({ card: [{ ...anna.get('card', 'sand'), isChecked: true, dueDate: '2026-03-02' }] });

  const exported = { boardIds: ['plan'], after: 0 };
  await anna.post('/me/custom_views/time_tracking/export', {
    ...exported,
    before: startTime + 1,
    viewType: 'CARD',
  });
  await anna.post('/me/custom_views/completed_tasks/export', { ...exported, viewType: 'DUE_DATE' });

  const { body: mails } = await anna.request('GET', '/__test/mail?to=anna@example.com');
  // Finds the mail by its subject and downloads the linked file. Trimming prevents an empty last
  // row, and the slice drops the header.
  const readRows = async (subject: string) => {
    const { fileUrl } = mails.find((mail: { subject: string }) => mail.subject === subject);
    return (await (await fetch(fileUrl)).text()).trim().split('\r\n').slice(1);
  };
  expect(await readRows('Tracked time')).toEqual(['"Sand","Plan","anna","2026-03-02","1:05:00"']);
  // Splitting at commas is enough because no value here contains one. The quotes stay in the
  // cells, so the expected values include them.
  const completed = (await readRows('Completed tasks')).map((row) => row.split(','));
  expect(completed.map(([name, , due]) => [name, due])).toEqual([
    ['"Sand"', '"2026-03-02"'],
    ['"Paint"', '"2026-03-01 18:00"'],
  ]);
});

test('a running tracker follows its card to another board', async () => {
  const members = [{ memberPuid: bob.userId, permission: 'MEMBER' }];
  await anna.post('/me/boards/create', { id: 'next', spaceId: 'team', name: 'Next', members });
  await anna.push({ section: [{ id: 'inbox', boardId: 'next', name: 'Inbox' }] });
  const { id } = await bob.post('/me/time_trackers/start', { cardId: 'paint' });

  // The response lists the moved card with its new ID, which the assertions below need.
  const [{ id: cardId }] = await anna.post('/me/cards/move', {
    cardIds: ['paint'],
    targetSectionId: 'inbox',
  });

  await bob.pull();
  // The tracker keeps its own ID, while the card ID in bob's user record changes to the new one.
  expect(bob.all('user')).toMatchObject([{ activeTimeTracker: { id, cardId } }]);
  expect(await statusOf(bob, '/me/time_trackers/stop', { cardId })).toBe(200);
});
