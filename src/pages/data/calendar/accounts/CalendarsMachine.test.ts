/*
 * Runs a real `CalendarsMachine` against mocked requests, sign-ins and event fetches, under a fake
 * clock. A test chooses what the mocks answer, sends events, lets responses or timers take effect
 * and then reads the snapshot. Responses held back by `createResponse` let a test decide which of
 * two requests ends first. The mocks are shared between the tests, so an answer must be set before
 * the event that triggers its request, and is reset after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { CalendarsMachine } from './CalendarsMachine';
import * as requests from './calendarProviderRequests';
import * as connections from './connectProvider';

// Without a factory, the mocked functions return undefined until a test gives them a result. The
// machine calls `then` on what they return, so a missing result would throw inside `send`.
vi.mock('./calendarProviderRequests');
vi.mock('./connectProvider');
vi.mock('./fetchEvents', () => ({
  fetchEvents: vi.fn(async ({ providerStates }) =>
    providerStates.map((state: object) => ({ ...state, status: 'success' })),
  ),
}));

const { fetchSyncHttpCalendarProviders: list, fetchSyncHttpCalendarProvidersConnectApple: connectApple } =
  vi.mocked(requests);
const addProvider = vi.mocked(connections.addProvider);

const google: CalendarProviderRecord = { id: 'google-1', provider: 'google', name: 'anna@example.com' };
const apple: CalendarProviderRecord = { id: 'apple-1', provider: 'apple', name: 'anna@icloud.example' };
const credentials = { username: 'anna@icloud.example', password: 'sample' };
/**
 * An hour before midnight, local time. The tests advance the clock by seconds or about a minute,
 * so it stays on day 12, and a new day is simulated only by the `date` of an event.
 */
const START = new Date(2026, 4, 12, 23, 0).getTime();

function createResponse<Result>() {
  // The promise runs its callback synchronously, so this is assigned before it is read below. That
  // is why the `!` holds.
  let settlers!: { resolve: (result: Result) => void; reject: (error: Error) => void };
  const promise = new Promise<Result>((resolve, reject) => {
    settlers = { resolve, reject };
  });
  return { promise, ...settlers };
}

/** Lets the responses that have arrived take effect. */
const settle = () => vi.advanceTimersByTimeAsync(0);

/**
 * Returns a machine that has already listed `records` and fetched their events. The same list
 * answers later requests too, until the test replaces it, and the first call counts in
 * `toHaveBeenCalledTimes`.
 */
async function start(records: CalendarProviderRecord[] = []) {
  list.mockResolvedValue(records);
  const machine = new CalendarsMachine({ updateNotifications: vi.fn(), resetNotifications: vi.fn() });
  machine.send({ type: 'SET_AUTH_TOKEN', value: 'token' });
  await settle();
  const getIds = () => machine.getSnapshot().context.providerStates.map(({ record }) => record.id);
  return { machine, getIds };
}

beforeEach(() => {
  vi.useFakeTimers({ now: START });
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.resetAllMocks();
});

test('accounts that arrive after the user has changed are ignored', async () => {
  const old = createResponse<CalendarProviderRecord[]>();
  const { machine, getIds } = await start();
  list.mockReturnValueOnce(old.promise).mockResolvedValue([apple]);
  machine.send({ type: 'SET_AUTH_TOKEN', value: 'second' });
  machine.send({ type: 'SET_AUTH_TOKEN', value: 'third' });
  await settle();
  // The response for "second" arrives last, but starting the session for "third" has ended the
  // visit that its request belonged to.
  old.resolve([google]);
  await settle();
  expect(getIds()).toEqual(['apple-1']);
  machine.send({ type: 'SET_AUTH_TOKEN', value: null });
  await settle();
  expect(machine.getSnapshot()).toMatchObject({ state: 'initializing', context: { providerStates: [] } });
  // One request for each of the three tokens. Signing out with null sends none.
  expect(list).toHaveBeenCalledTimes(3);
});

test('while one sign-in waits for the browser, another can begin, which alone is then shown as waiting', async () => {
  const { machine } = await start();
  const first = createResponse<CalendarProviderRecord | null>();
  const second = createResponse<CalendarProviderRecord>();
  addProvider.mockReturnValueOnce(first.promise).mockReturnValueOnce(second.promise);
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  expect(machine.getSnapshot().addingProvider).toBe('google');
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'microsoft' });
  // This is sign-in 1 while the count is already 2, so its end must leave `addingProvider` alone.
  first.resolve(null);
  await settle();
  expect(machine.getSnapshot().addingProvider).toBe('microsoft');
  second.reject(new Error('The sign-in in the browser timed out'));
  await settle();
  expect(machine.getSnapshot()).toMatchObject({
    addingProvider: 'idle',
    context: { error: 'error.addingProvider' },
  });
});

test('a sign-in that the user gives up frees the buttons and is no error', async () => {
  const { machine } = await start();
  addProvider.mockResolvedValue(null);
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  await settle();
  expect(machine.getSnapshot()).toMatchObject({
    state: 'ready',
    addingProvider: 'idle',
    context: { error: null },
  });
  // Only the request from `start`, because a null record returns before the accounts are read
  // again.
  expect(list).toHaveBeenCalledTimes(1);
});

test.each([
  ['after a start without a connection, the user comes back', true],
  ['an iCloud account is connected', false],
])('an account appears even if, while the user signs in, %s', async (_, isOffline) => {
  const { machine, getIds } = await start();
  if (isOffline) {
    list.mockRejectedValueOnce(new TypeError('Failed to fetch'));
    machine.send({ type: 'SET_AUTH_TOKEN', value: 'second' });
    await settle();
  }
  const signIn = createResponse<CalendarProviderRecord>();
  addProvider.mockReturnValue(signIn.promise);
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  if (isOffline) {
    // The failed listing has left the machine ready but without `hasProviders`, so this lists the
    // accounts again, whatever the date, and leaves the state in which the sign-in began.
    machine.send({ type: 'REFETCH_EVENTS_MAYBE', date: 12 });
  } else {
    connectApple.mockResolvedValue(apple);
    machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value: credentials });
  }
  // Long enough for the iCloud case, where the accounts are read again one second after
  // connecting. The sign-in survives because its request belongs to the session, not to the visit.
  await vi.advanceTimersByTimeAsync(1000);
  expect(machine.getSnapshot()).toMatchObject({ state: 'ready', addingProvider: 'google' });
  list.mockResolvedValue([google]);
  signIn.resolve(google);
  await settle();
  expect(getIds()).toEqual(['google-1']);
});

test('an account appears even if the response to connecting it was lost', async () => {
  const { machine, getIds } = await start();
  addProvider.mockRejectedValue(new TypeError('Failed to fetch'));
  list.mockResolvedValue([google]);
  machine.send({ type: 'ADD_CALENDAR_PROVIDER', value: 'google' });
  // The failure triggers a quiet listing. Its "google-1" isn't among the known ids, so the
  // accounts are then fetched in full.
  await settle();
  expect(getIds()).toEqual(['google-1']);
});

test('an iCloud connection is shown as done for a second before the accounts are read again', async () => {
  const { machine, getIds } = await start();
  connectApple.mockResolvedValue(apple);
  list.mockResolvedValue([apple]);
  machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value: credentials });
  await vi.advanceTimersByTimeAsync(999);
  expect(machine.getSnapshot().processingICloudAuth).toBe('done');
  expect(getIds()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(getIds()).toEqual(['apple-1']);

  machine.send({ type: 'PROVIDE_ICLOUD_AUTH_EVENT', value: credentials });
  // The connection is done and its one-second timer is running, which `destroy` must clear.
  await settle();
  machine.destroy();
  expect(vi.getTimerCount()).toBe(0);
});

test.each([
  [59_999, 12, 0],
  [60_000, 12, 1],
  [1000, 13, 1], // midnight has passed
])(
  '%i ms after the last fetch, on day %i, the events are fetched again %i times',
  async (age, date, times) => {
    const { fetchEvents } = await import('./fetchEvents');
    vi.mocked(fetchEvents).mockImplementation(async ({ providerStates }) => [...providerStates]);
    const { machine, getIds } = await start([google]);
    // Forgets the fetch made by `start`, but keeps the implementation.
    vi.mocked(fetchEvents).mockClear();
    await vi.advanceTimersByTimeAsync(age);
    machine.send({ type: 'REFETCH_EVENTS_MAYBE', date });
    // Where the first event starts a fetch, `refetchingEvents` is now pending, so this one adds no
    // second fetch.
    machine.send({ type: 'REFETCH_EVENTS_MAYBE', date });
    expect(fetchEvents).toHaveBeenCalledTimes(times);
    await settle();
    expect(getIds()).toEqual(['google-1']);
    expect(machine.getSnapshot()).toMatchObject({ state: 'ready', refetchingEvents: 'idle' });
  },
);

test('the notifications are renewed once after several changes of events', async () => {
  const { fetchEvents } = await import('./fetchEvents');
  vi.mocked(fetchEvents).mockImplementation(async ({ providerStates }) => [...providerStates]);
  list.mockResolvedValue([google]);
  const updateNotifications = vi.fn();
  const machine = new CalendarsMachine({ updateNotifications, resetNotifications: vi.fn() });
  machine.send({ type: 'SET_AUTH_TOKEN', value: 'token' });
  await settle();
  // Loading the accounts has already updated the notifications once.
  updateNotifications.mockClear();
  for (let count = 0; count < 3; count++) {
    machine.send({ type: 'EVENTS_CHANGED' });
    // The changes come at 0, 500 and 1000 ms, and each restarts the delay of 2000 ms. The single
    // fetch is therefore due at 3000 ms, and none has begun when the loop ends at 1500 ms.
    await vi.advanceTimersByTimeAsync(500);
  }
  expect(updateNotifications).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(5000);
  expect(updateNotifications).toHaveBeenCalledOnce();
  machine.destroy();
});
