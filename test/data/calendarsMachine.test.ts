/*
 * Drives CalendarsMachine with events, as the app would, against a service that it starts itself.
 * A test creates a machine with start, sends it a token and further events, and lets it settle
 * before it looks at the snapshot or asks the service through anna. What the machine passes on for
 * notifications is collected in announced, which is shared by the machines of a test and emptied
 * before each one. A machine is destroyed at the end of its test.
 */
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CalendarsMachine } from '../../src/pages/data/calendar/accounts/CalendarsMachine';
import type { CalendarsSnapshot } from '../../src/pages/data/calendar/accounts/calendarsMachineState';
import { isScopeInsufficient } from '../../src/pages/data/calendar/google/CalendarGoogleRestAdapterError';
import { startService } from '../../src/service/startService';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { stubSignIn } from './CalendarScene';

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

let announced: string[][];
let anna: TestDevice;

function start() {
  const machine = new CalendarsMachine({
    // Adds one flat list of event titles per call, taken from the accounts together. The last
    // entry is therefore what is currently announced.
    updateNotifications: (states) => {
      announced.push(states.flatMap(({ events }) => events.map(({ summary }) => summary)));
    },
    resetNotifications: () => {},
  });
  // Looks every 5 ms, because tests also wait for states that may pass quickly, such as 'done'
  // after an iCloud sign-in.
  const waitFor = (isReached: (snapshot: CalendarsSnapshot) => boolean) =>
    vi.waitUntil(() => isReached(machine.getSnapshot()), { timeout: 20_000, interval: 5 });
  // Takes context out first, so that the search for 'pending' covers the machine's own states and
  // not its data. Changes of visibility under way are kept in the context and need a check of
  // their own.
  const isIdle = ({ context, ...snapshot }: CalendarsSnapshot) =>
    snapshot.state === 'ready' &&
    snapshot.addingProvider === 'idle' &&
    !Object.values(snapshot).includes('pending') &&
    snapshot.processingICloudAuth === 'idle' &&
    !Object.values(context.calendarsPendingVisibilityChange).includes(true);
  return { machine, waitFor, settle: () => waitFor(isIdle) };
}

beforeEach(async () => {
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  stubSignIn(service.origin);
  announced = [];
  await post('/__test/reset');
  // Signs in after the reset, so that the token belongs to the state in which the test begins.
  anna = await TestDevice.signIn(service.origin);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

test('accounts of each kind are connected, and a second connection of one is refused', async () => {
  const { machine, waitFor, settle } = start();
  machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  for (const value of ['google', 'microsoft'] as const) {
    machine.send({ type: 'ADD_CALENDAR_PROVIDER', value });
    await settle();
  }
  const value = { username: 'anna@icloud.example', password: 'sample' };
  machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  // Waits for 'done' first, since settle asks for 'idle' and would not show that the sign-in has
  // succeeded.
  await waitFor(({ processingICloudAuth }) => processingICloudAuth === 'done');
  await settle();
  const { providerStates } = machine.getSnapshot().context;
  expect(providerStates.map(({ record, status }) => [record.provider, status])).toEqual([
    ['google', 'success'],
    ['microsoft', 'success'],
    ['apple', 'success'],
  ]);
  expect(providerStates.every(({ calendars }) => calendars.length > 1)).toBe(true);
  expect(announced.at(-1)).toContain('Glaze review');

  // Sends the same credentials again. The refusal shows in context.error, so the test waits for
  // that and not for a state.
  machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  await waitFor(({ context }) => context.error !== null);
  expect(machine.getSnapshot().context.error).toBe('error.duplicateProvider');
  await settle();
  machine.send({ type: 'DISCONNECT_PROVIDER', id: providerStates[0]?.record.id ?? '' });
  await settle();
  expect(machine.getSnapshot().context.providerStates).toHaveLength(2);
  // The first account is the Google one. Its event was announced above and must vanish together
  // with it.
  expect(announced.at(-1)).not.toContain('Glaze review');
  machine.destroy();
});

test('calendars that are hidden at the same time all stay hidden', async () => {
  const { machine, settle } = start();
  machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await settle();
  const [state] = machine.getSnapshot().context.providerStates;
  const ids = state?.calendars.map(({ id }) => id) ?? [];
  // Sends the changes without waiting in between. If each were based on the last saved config, a
  // later one would overwrite the earlier ones and only some calendars would stay hidden.
  for (const calendarId of [...ids, 'birthdays']) {
    machine.send({ type: 'TOGGLE_CALENDAR_VISIBILITY', providerId: state?.record.id ?? '', calendarId });
  }
  await settle();
  const [saved] = (await anna.request('GET', '/me/calendar_providers')).body;
  // The id 'birthdays' is not saved among the hidden calendars but as a flag of its own. The other
  // ids are expected in the order in which they were toggled.
  expect(saved.config).toEqual({ disabledCalendars: ids, showBirthdays: false });
  expect(machine.getSnapshot().context.providerStates[0]?.record.config).toEqual(saved.config);
  machine.destroy();
});

test('accounts and hidden calendars of another device are taken over when the user comes back', async () => {
  // Two machines with the same token act as two devices of one user. They share nothing but the
  // service, so a change can only reach the other one when it fetches.
  const [here, there] = [start(), start()];
  for (const { machine, settle } of [here, there]) {
    machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
    await settle();
  }
  const getAccounts = () =>
    here.machine
      .getSnapshot()
      .context.providerStates.map(({ record }) => [record.provider, record.config?.disabledCalendars]);
  const comeBack = async () => {
    // The date of another day makes the machine fetch at once.
    here.machine.send({ type: 'REFETCH_EVENTS_MAYBE', date: 0 });
    await here.settle();
  };

  there.machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await there.settle();
  await comeBack();
  // An account has no list of hidden calendars until one is hidden, hence undefined and not an
  // empty list. The check is repeated, so the account may also arrive after settle has returned.
  await expect.poll(getAccounts).toEqual([['google', undefined]]);
  await here.settle();

  const providerId = there.machine.getSnapshot().context.providerStates[0]?.record.id ?? '';
  there.machine.send({ type: 'TOGGLE_CALENDAR_VISIBILITY', providerId, calendarId: 'work' });
  await there.settle();
  await comeBack();
  await expect.poll(getAccounts).toEqual([['google', ['work']]]);

  there.machine.send({ type: 'DISCONNECT_PROVIDER', id: providerId });
  await there.settle();
  await comeBack();
  await expect.poll(getAccounts).toEqual([]);
  for (const { machine } of [here, there]) machine.destroy();
});

test('after a start without a connection, the accounts are read when the user comes back', async () => {
  const { machine, waitFor, settle } = start();
  // Only the next request fails, which is one the machine sends after it gets the token. Later
  // ones pass, as if the connection were back.
  vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  expect(machine.getSnapshot().context).toMatchObject({
    error: 'error.fetchingProviders',
    hasProviders: false,
  });
  // Gives today's date, unlike comeBack above, so a new day is no reason to fetch. The accounts
  // must be read because the first attempt failed, and the error has to go.
  machine.send({ type: 'REFETCH_EVENTS_MAYBE', date: new Date().getDate() });
  await waitFor(({ context }) => context.hasProviders);
  expect(machine.getSnapshot().context.error).toBeNull();
  machine.destroy();
});

test('a Google account is not kept if the user has denied the access to its calendars', async () => {
  // Replaces the sign-in set up before each test with one that is given 'email', so the access to
  // calendars is absent.
  stubSignIn(service.origin, 'email');
  const { machine, settle } = start();
  machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await settle();
  expect(isScopeInsufficient(machine.getSnapshot().context.errorData)).toBe(true);
  // Asks the service itself, as an account could be missing in the machine and still be saved
  // there.
  expect((await anna.request('GET', '/me/calendar_providers')).body).toEqual([]);
  machine.destroy();
});

test('neither a password nor a token is reported', async () => {
  const { machine, waitFor, settle } = start();
  // Catches what is logged from the very start, so that the token sent next is covered as well.
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {});
  machine.send({ type: 'SET_AUTH_TOKEN', value: anna.token });
  await settle();
  const value = { username: 'anna@icloud.example', password: 'wrong-secret' };
  machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value });
  await waitFor(({ context }) => context.error === 'error.addingProvider');
  const text = JSON.stringify(logged.mock.calls);
  // Makes sure that the failure was logged at all. Without this, the next check would also pass on
  // an empty log.
  expect(text).toContain('error.addingProvider');
  expect(text).not.toMatch(new RegExp(`wrong-secret|${anna.token}`));
  machine.destroy();
});
