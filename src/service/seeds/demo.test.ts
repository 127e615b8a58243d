/*
 * Starts a real service and signs in to the demo account as a client would, to check what the
 * seeds create. The first test pins down exact counts and samples a few records, while the second
 * moves the clock and time zone to show that seeded dates follow the current local day.
 */
import { expect, test, vi } from 'vitest';
import { GoogleCalendars } from '../calendars/google/GoogleCalendars';
import { startService } from '../startService';
import { ServiceDatabase } from '../storage/ServiceDatabase';
import { TestDevice } from '../testing/TestDevice';

test('a demo account has lists, boards, colleagues and files, and signing in again adds nothing', async () => {
  const service = await startService({ hasTestControls: true });
  const nora = await TestDevice.signIn(service.origin, 'nora@example.com', 'demo');
  const secondDevice = await TestDevice.signIn(service.origin, 'nora@example.com', 'demo');

  // If the second sign-in ran the seeds again, the second device would see higher counts.
  for (const device of [nora, secondDevice]) {
    const counts = ['category', 'task', 'space', 'board', 'card', 'groceryCard'] as const;
    expect(counts.map((kind) => device.all(kind).length)).toEqual([4, 41, 2, 3, 60, 13]);
    // The other 11 of the 41 tasks are subtasks.
    expect(device.all('task').filter((task) => !task.parentGlobalTaskId)).toHaveLength(30);
  }
  // `toMatchObject` also compares the length of arrays, so this requires exactly one user with two
  // spaces.
  expect(nora.all('user')).toMatchObject([{ currentUserSpaces: [{}, {}].map(() => expect.any(String)) }]);
  expect(Object.keys(nora.all('board')[0]?.members as object)).toHaveLength(4);
  expect((await nora.request('GET', '/me/updates/user_updates')).body).toMatchObject({
    data: [{ isChat: true }, { isChat: true }],
  });
  const board = nora.all('board').find(({ name }) => name === 'Spring collection');
  const automations = (await nora.request('GET', `/me/boards/automations?boardId=${board?.id}`)).body;
  expect(automations).toMatchObject([{ isBroken: false }, { isBroken: false }]);
  const calendarAccounts = (await nora.request('GET', '/me/calendar_providers')).body;
  expect(calendarAccounts).toMatchObject([
    { provider: 'google', accessToken: expect.any(String) },
    { provider: 'microsoft', accessToken: expect.any(String) },
    { provider: 'apple', username: 'nora@icloud.example' },
  ]);
  const sizes = nora.all('attachment').find((file) => file.displayName === 'landing-sizes.txt');
  // Fetching the file shows that its content was stored, not just the attachment's record.
  expect(await (await fetch(String(sizes?.url))).text()).toContain('1840 mm');
  await service.close();
});

test.each([
  ['Pacific/Kiritimati', '2026-12-31T23:30'],
  ['Pacific/Pago_Pago', '2027-02-28T23:59'],
  ['Pacific/Pago_Pago', '2027-01-01T00:10'],
])('in %s at %s, a card is due today and an event isn’t over', async (zone, time) => {
  vi.stubEnv('TZ', zone);
  // Text without an offset is read as local time, so the zone must be set first. At 23:59 on 28
  // February in Pago Pago, it is already 10:59 on 1 March in UTC.
  const now = new Date(time).getTime();
  // Only `Date` is faked, so that real timers keep running for the service and its requests.
  vi.useFakeTimers({ toFake: ['Date'], now });
  const service = await startService({ hasTestControls: true });
  try {
    const nora = await TestDevice.signIn(service.origin, 'nora@example.com', 'demo');
    const card = nora.all('card').find(({ name }) => name === 'Load the second bisque firing');
    expect(card?.dueDate).toBe(time.slice(0, 10));
    const google = new GoogleCalendars(ServiceDatabase.open(undefined), 'nora@google.example');
    // The range is a single millisecond from `now`, so an event that ended earlier today doesn't
    // count.
    expect(google.list().flatMap(({ id }) => google.events.list(id, now, now + 1))).not.toEqual([]);
  } finally {
    // Cleaning up here keeps a failed case from passing its clock and zone on to the next.
    await service.close();
    vi.useRealTimers();
    vi.unstubAllEnvs();
  }
});
