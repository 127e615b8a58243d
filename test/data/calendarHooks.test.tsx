/*
 * Renders the calendar hooks in a real React tree that talks to a locally started service, and
 * checks what the page shows after events are created, moved, renamed, discarded or deleted.
 * `renderCalendar` builds a page with its own desktop storage, `connectGoogle` brings it to a
 * settled state with loaded events, and the tests then act through `result.current` and look
 * events up again by title. Rendering a second page with a copy of the first one's storage plays a
 * restart. Tests replace `fetch` to fail, delay or lose requests, which has to happen after the
 * sign-in that needs the real one. The `database` map, `shownDay` and the `screen` mocks are
 * module state that the tests share.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import { addDays, addHours, addMonths, set } from 'date-fns';
import { useSetAtom } from 'jotai';
import type { ReactNode } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { createVelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { createMainI18n } from '../../src/main/createMainI18n';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { IsoWeekday } from '../../src/model/enums/IsoWeekday';
import type { ScheduledNotification } from '../../src/model/ipc/ScheduledNotification';
import { CalendarsMachineManager } from '../../src/pages/data/calendar/accounts/CalendarsMachineManager';
import { thirdPartyCalendarsApi } from '../../src/pages/data/calendar/accounts/thirdPartyCalendarsApi';
import { useCalendarAutoRefresh } from '../../src/pages/data/calendar/cache/useCalendarAutoRefresh';
import { EventOperations } from '../../src/pages/data/calendar/events/EventOperations';
import { useCalendarExternalEventOperations } from '../../src/pages/data/calendar/events/useCalendarExternalEventOperations';
import { useCreateExternalEvent } from '../../src/pages/data/calendar/events/useCreateExternalEvent';
import { refreshCalendarsAtom } from '../../src/pages/data/calendar/myCalendar/myCalendarData';
import { readCalendars } from '../../src/pages/data/calendar/myCalendar/readCalendars';
import type { ExternalCalendarItem } from '../../src/pages/data/calendar/records/MyCalendarEvent';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { stubMiddayTimeZone } from '../app/stubMiddayTimeZone';
import { createStoreWrapper } from '../pages/createStoreWrapper';
import { stubSignIn } from './CalendarScene';
import { startServiceForPage } from './startServiceForPage';

/** The simulated DOM has no browser database. */
const database = vi.hoisted(() => new Map<string, unknown>());
// Vitest moves this call above the imports, so the map it uses has to come from `vi.hoisted`. An
// ordinary constant would not be initialized yet when an imported module first asks for the
// package.
vi.mock('idb-keyval', () => ({
  // Values are cloned on the way in and out, as a browser database does. Without that, an object
  // changed in memory would also change the cache, and a test could pass on data that was never
  // written.
  get: async (key: string) => structuredClone(database.get(key)),
  set: async (key: string, value: unknown) => void database.set(key, structuredClone(value)),
  keys: async () => [...database.keys()],
  delMany: async (keys: string[]) => {
    for (const key of keys) database.delete(key);
  },
}));

// A test that fails halfway leaves its page mounted, so the page is removed here before the spies
// and the cached events go. Otherwise the next test could start with leftovers.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  database.clear();
});

const HOUR = 3_600_000;
/**
 * Local midnight as a timestamp, computed once when the module loads. Tests add hours to it to get
 * times on the current day.
 */
const today = new Date().setHours(0, 0, 0, 0);

/** A day of the month that the calendar shows. */
let shownDay = today;
// `useCalendar` reads this variable on each render, so a test that shows another month would
// otherwise pass that month on to the next test.
afterEach(() => {
  shownDay = today;
});

/**
 * Replaces the user interface around the operations. The repeating-event test reads the last call
 * of `setRecurrentEventPendingUpdate` to get the change that is waiting for the user's choice of
 * scope.
 */
const screen = {
  setRecurrentEventPendingUpdate: vi.fn(),
  setRecurrentEventPendingDelete: vi.fn(),
  // Resolves without a user, so an operation that asks for this decision is not left waiting.
  getSendUpdatesDecision: async () => 'no' as const,
  isOpen: () => true,
  onClose: vi.fn(),
};

/**
 * All hooks run in one component, so `result.current` holds data and operations of the same
 * render. Assigning `shownDay` has no effect by itself: the new day is only read on the next
 * render.
 */
const useCalendar = () => ({
  providers: thirdPartyCalendarsApi.useProviders(),
  data: useCalendarAutoRefresh(IsoWeekday.MONDAY, shownDay),
  operations: useCalendarExternalEventOperations(screen),
  ...useCreateExternalEvent(screen),
  refresh: useSetAtom(refreshCalendarsAtom),
});

/** `stored` is what an earlier page has stored on this computer. */
async function renderCalendar(token: string, stored: ReadonlyMap<string, string> = new Map()) {
  const { wrapper: Page, desktop } = await createStoreWrapper({});
  for (const [key, value] of stored) desktop.stored.set(key, value);
  // Written after the entries of an earlier page, so this token wins over one that was stored
  // there.
  desktop.stored.set(AUTH_TOKEN_LS_KEY, token);
  // Keyed by notification id, so scheduling the same id again replaces the earlier entry. The map
  // therefore holds what is announced at the moment and not a history of calls.
  const announced = new Map<string, ScheduledNotification>();
  // Only the three methods below are replaced; the rest of the bridge's manager stays in use.
  const notificationManager = Object.assign(createVelmoDesktopBridge(desktop).notificationManager, {
    scheduleNotification: (notification: ScheduledNotification) =>
      void announced.set(notification.id, notification),
    cancelNotification: (id: string) => void announced.delete(id),
    cancelAllNotification: () => announced.clear(),
  });
  const i18n = createMainI18n(null);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Page>
      <CalendarsMachineManager
        i18n={i18n}
        notificationManager={notificationManager}
        onNotificationClick={() => {}}
        onAccessDenied={() => {}}
      >
        {children}
      </CalendarsMachineManager>
    </Page>
  );
  const { result, rerender, unmount } = renderHook(useCalendar, { wrapper });
  // Reads `result.current` at the time of the call, so it sees the latest render even if a test
  // took `findEvent` out long before. It searches the events of all results and gives the first
  // one with this title, or undefined.
  const findEvent = (summary: string) =>
    result.current.data.result.flatMap(({ events }) => events).find((event) => event.summary === summary);
  return { desktop, announced, result, rerender, unmount, findEvent };
}

async function startService() {
  const service = await startServiceForPage();
  // The service has to be running first, because both the sign-in stub and the device need its
  // origin.
  stubSignIn(service.origin);
  return { service, anna: await TestDevice.signIn(service.origin) };
}

/** Connects the service's sample account and waits for its events. */
async function connectGoogle({ result, findEvent }: Awaited<ReturnType<typeof renderCalendar>>) {
  await waitFor(() => expect(result.current.providers.isReady).toBe(true));
  // The promise is dropped with `void`, so `act` stays synchronous. The waits below tell when the
  // connection has had its effect.
  act(() => void result.current.providers.connect('google'));
  await waitFor(() => expect(findEvent('Glaze review')).toBeDefined());
  // Seeing one event does not prove that loading has ended. Waiting for both lets a test replace
  // `fetch` afterwards without disturbing the first load.
  await waitFor(() => expect(result.current.data.loading).toBe(false));
}

/**
 * The operations take an item whose times are numbers, while the loaded event has them as text.
 * The event itself is passed on as `entity`, so the item describes the state from which it was
 * made.
 */
const toItem = (entity: ExternalCalendarItem['entity']): ExternalCalendarItem => ({
  type: 'external',
  entity,
  isAllDay: entity.isAllDay,
  startDateTime: Date.parse(entity.startDateTime),
  endDateTime: Date.parse(entity.endDateTime),
});

test('events are shown, changed at once, taken back after a failure, and forgotten on sign-out', async () => {
  const { service, anna } = await startService();
  const first = await renderCalendar(anna.token);
  await waitFor(() => expect(first.result.current.providers.isReady).toBe(true));
  expect(first.result.current.providers.shouldShowConnectPrompts).toBe(true);
  await connectGoogle(first);

  // Moves the event one hour later and merges `fields` last, so they win over the times. The event
  // is looked up by its present title, which is why the second change has to ask for "Glaze talk".
  const change = async (summary: string, fields: object) => {
    const event = first.findEvent(summary);
    if (!event) throw new Error(`There is no event "${summary}"`);
    const startDateTime = addHours(event.startDateTime, 1).getTime();
    const payload = { startDateTime, endDateTime: startDateTime + 3_600_000, ...fields };
    const writing = first.result.current.operations.updateSingleEvent(toItem(event), payload);
    // The promise is wrapped in an object. If this async function returned it directly, awaiting
    // `change` would also wait for the write to end.
    return { writing, startDateTime };
  };
  await act(async () => {
    const { writing } = await change('Glaze review', { summary: 'Glaze talk' });
    await writing;
  });
  expect(first.findEvent('Glaze talk')).toBeDefined();

  // Both the change and its repetition fail.
  const { id, calendarId } = first.findEvent('Glaze talk') ?? { id: '', calendarId: '' };
  // The calendar id is encoded because the fault has to match the path as it is requested: an `@`
  // in the id, for example, appears there as `%40`.
  const path = `/outside/google/calendar/v3/calendars/${encodeURIComponent(calendarId)}/events/${id}`;
  await anna.post('/__test/faults', { path, method: 'PUT', status: 500, times: 2 });
  await act(async () => {
    const { writing } = await change('Glaze talk', { summary: 'Never saved' });
    await writing;
  });
  // Checked without waiting: once the write has settled, the title that could not be saved must
  // already be gone. Only the return of the old title may take a moment.
  expect(first.findEvent('Never saved')).toBeUndefined();
  await waitFor(() => expect(first.findEvent('Glaze talk')).toBeDefined());

  // The cache is written asynchronously, so the page may only be closed once the new title has
  // arrived there.
  await waitFor(() => expect(JSON.stringify([...database])).toContain('Glaze talk'));
  // Keys and values are turned into one text, so the field would be found in any entry and at any
  // depth.
  expect(JSON.stringify([...database])).not.toContain('accessToken');
  first.unmount();

  // The next start shows the cached events before there is any response.
  vi.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  // With a `fetch` that never settles, the cached events are the only place from which this page
  // can get the title.
  const second = await renderCalendar(anna.token);
  await waitFor(() => expect(second.findEvent('Glaze talk')).toBeDefined());
  act(() => second.desktop.signOut());
  await waitFor(() => expect([...database.keys()]).toEqual([]));
  second.unmount();
  await service.close();
});

// Each row holds the end of the test's name, the answer to every request, and whether the message
// is expected.
test.each([
  ['the service fails', async () => new Response(null, { status: 500 }), true],
  // The sync button already shows this.
  ['there is no connection', () => Promise.reject(new TypeError('Failed to fetch')), false],
])('whether a message says that accounts could not be read when %s', async (_, respond, isReported) => {
  const { service, anna } = await startService();
  // Replaced only after the service has started and the device has signed in, but before the page
  // is rendered, so that the page's first requests already meet the failure.
  vi.spyOn(globalThis, 'fetch').mockImplementation(respond);
  const { result, unmount } = await renderCalendar(anna.token);
  await waitFor(() => expect(result.current.providers.isReady).toBe(true));
  const text = createMainI18n(null).formatMessage('_.calendarMachine.error.fetchingProviders');
  expect(result.current.data.loading).toBe(false);
  expect(document.body.textContent?.includes(text)).toBe(isReported);
  unmount();
  vi.restoreAllMocks();
  await service.close();
});

test('one broken calendar hides neither the others nor their account', async () => {
  const { service, anna } = await startService();
  const broken = encodeURIComponent('exhibitions@group.calendar.google.example');
  const path = `/outside/google/calendar/v3/calendars/${broken}/events`;
  // The number is far higher than the test needs, so that repeated requests can't use up the fault
  // and let the calendar recover halfway.
  await anna.post('/__test/faults', { path, status: 404, times: 100 });
  const calendar = await renderCalendar(anna.token);
  const { result, findEvent, unmount } = calendar;
  await connectGoogle(calendar);
  // `toMatchObject` also compares the length of an array, so there is exactly one result. It is
  // marked as failed although `connectGoogle` has already found an event of another calendar in
  // it.
  expect(result.current.data.result).toMatchObject([
    { hasFailed: true, failedCalendarIds: [decodeURIComponent(broken)] },
  ]);
  expect(result.current.providers.providerStates).toMatchObject([{ status: 'success' }]);

  const startDateTime = addHours(today, 15).getTime();
  const payload = {
    summary: 'New event',
    description: '',
    location: '',
    attendees: [],
    isAllDay: false,
    startDateTime,
    endDateTime: addHours(startDateTime, 1).getTime(),
    recurrence: null,
    calendarId: result.current.providers.calendars.find(({ isPrimary }) => isPrimary)?.id,
  };
  const { fetch: send } = globalThis;
  // The first POST reaches the service, but its response is thrown away and the page sees a lost
  // connection. The page therefore can't know whether the event exists.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const response = await send(input, init);
    if (init?.method !== 'POST') return response;
    // Put back before the error is thrown, so that only one response is lost and the next attempt
    // runs normally.
    vi.mocked(fetch).mockImplementation(send);
    throw new TypeError('Failed to fetch');
  });
  // The user corrects the title after the failure and saves again. The first attempt may have left
  // "New evnt" at the provider, so the checks below demand the corrected event and no trace of the
  // misspelled one.
  expect(await act(() => result.current.createEvent({ ...payload, summary: 'New evnt' }))).toBe(false);
  expect(await act(() => result.current.createEvent(payload))).toBe(true);
  await waitFor(() => expect(findEvent('New event')).toBeDefined());
  expect(findEvent('New evnt')).toBeUndefined();
  unmount();
  await service.close();
});

describe('around noon, so that a few minutes later it is still today', () => {
  stubMiddayTimeZone();

  test('a meeting that others move or cancel today is announced as My Day shows it, or not at all', async () => {
    shownDay = Date.now();
    const { service, anna } = await startService();
    const { setInterval: startTimer } = globalThis;
    const minuteTimers: (() => void)[] = [];
    // Timers that run once a minute are also collected, so the test can run them by hand. The spy
    // has to be in place before the page is rendered, since timers that were started earlier would
    // be missed.
    vi.spyOn(globalThis, 'setInterval').mockImplementation(((callback: () => void, delay: number) => {
      if (delay === 60_000) minuteTimers.push(callback);
      return startTimer(callback, delay);
    }) as typeof setInterval);
    const calendar = await renderCalendar(anna.token);
    const { result, announced, findEvent, unmount } = calendar;
    await connectGoogle(calendar);
    const event = findEvent('Glaze review') ?? expect.unreachable();
    const { record } = result.current.providers.providerStates[0] ?? expect.unreachable();
    // Writes with the same account but past the page's hooks, so the page has to find out about
    // these changes by reading again.
    const others = new EventOperations(record, anna.token);
    const options = { sendUpdates: 'none', conference: { record: null } } as const;
    // Gives the minutes between the notice and the start the event had at first, because `event`
    // is not read again. Ten minutes before the original start is -10; after a move by one hour it
    // is 60 - 10 = 50. Without a notice the result is undefined.
    const getNotice = () => {
      const found = [...announced.values()].find(({ title }) => title.includes('Glaze review'));
      return found?.dueDate && (found.dueDate - Date.parse(event.startDateTime)) / 60_000;
    };
    await waitFor(() => expect(getNotice()).toBe(-10));

    const tomorrow = set(addDays(Date.now(), 1), {
      hours: 9,
      minutes: 0,
      seconds: 0,
      milliseconds: 0,
    }).getTime();
    const nextEvent = {
      summary: 'Early firing',
      description: '',
      location: '',
      attendees: [],
      isAllDay: false,
      startDateTime: tomorrow,
      endDateTime: tomorrow + HOUR,
      recurrence: null,
      calendarId: event.calendarId,
    };
    await others.create(nextEvent, options, crypto.randomUUID());

    const startDateTime = addHours(event.startDateTime, 1).getTime();
    await others.update(event, { startDateTime, endDateTime: startDateTime + HOUR }, options);
    // The page counts as hidden, so the notice must be corrected even while nobody is looking at
    // the window.
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
    // Read before the spy is installed, because the replacement would otherwise call itself. From
    // here on `Date.now()` stands still at six minutes later, while `new Date()` still gives the
    // real time.
    const now = Date.now();
    vi.spyOn(Date, 'now').mockImplementation(() => now + 6 * 60_000);
    // Plays the passing of a minute without waiting for it.
    act(() => {
      for (const runTimer of minuteTimers) runTimer();
    });
    await waitFor(() => expect(getNotice()).toBe(50));
    const nextNotice = [...announced.values()].find(({ title }) => title.includes('Early firing'));
    // The event created for tomorrow at 9:00 must be announced at 8:50, so the same update has to
    // look further than today.
    expect(nextNotice?.dueDate).toBe(tomorrow - 10 * 60_000);
    await waitFor(() =>
      expect(Date.parse(findEvent('Glaze review')?.startDateTime ?? '')).toBe(startDateTime),
    );

    await others.delete(event, 'none');
    act(() => result.current.refresh([event.calendarId]));
    await waitFor(() => expect(findEvent('Glaze review')).toBeUndefined());
    await waitFor(() => expect(getNotice()).toBeUndefined());
    unmount();
    await service.close();
  });
});

test('an event that is moved several times stays where it was dropped last, and is written there', async () => {
  const { service, anna } = await startService();
  const calendar = await renderCalendar(anna.token);
  const { result, findEvent, unmount } = calendar;
  await connectGoogle(calendar);

  const getEvent = () => findEvent('Glaze review') ?? expect.unreachable();
  const first = Date.parse(getEvent().startDateTime);
  // Hours between the original start and the given one. By default that is the start on the page;
  // further down the same function measures the start stored at the provider.
  const getHours = (text = getEvent().startDateTime) => (Date.parse(text) - first) / 3_600_000;
  // The target is counted from the original start, so `move(3)` means three hours in total, even
  // if the event is already shown two hours later. The item, however, is made from the event as it
  // is shown now.
  const move = (hours: number) => {
    const startDateTime = addHours(first, hours).getTime();
    const payload = { startDateTime, endDateTime: addHours(startDateTime, 1).getTime(), isAllDay: false };
    return result.current.operations.updateSingleEvent(toItem(getEvent()), payload);
  };
  const seen = new Set<number>();
  const writes: Promise<void>[] = [];
  // The writes are collected and not awaited, so they overlap. Each `act` still applies its move
  // to the page before the next one begins.
  for (const hours of [1, 2, 3]) await act(async () => void writes.push(move(hours)));
  // Looks at the page about every millisecond while the writes finish. A jump back to 1 or 2 would
  // add a second value to the set, and an empty set would fail the check as well.
  const timer = setInterval(() => seen.add(getHours()), 1);
  await act(() => Promise.all(writes));
  clearInterval(timer);
  expect([...seen]).toEqual([3]);

  const { calendarId, id } = getEvent();
  const path = `/outside/google/calendar/v3/calendars/${encodeURIComponent(calendarId)}/events/${id}`;
  // Asks the provider directly with the account's access token, because the page would show the
  // last position even if it had not been written.
  const { accessToken } = result.current.providers.providerStates[0]?.record ?? {};
  const headers = { Authorization: `Bearer ${accessToken}` };
  const written = await (await fetch(service.origin + path, { headers })).json();
  expect(getHours(written.start.dateTime)).toBe(3);

  await anna.post('/__test/faults', { path, method: 'PUT', status: 500, times: 2 });
  // Both attempts fail, so the event must return to 3, the last position that was written, and not
  // to the original 0.
  await act(() => move(5));
  expect(getHours()).toBe(3);
  unmount();
  await service.close();
});

test('an event that is moved to another month is shown there', async () => {
  const { service, anna } = await startService();
  const calendar = await renderCalendar(anna.token);
  const { result, rerender, findEvent, unmount } = calendar;
  await connectGoogle(calendar);
  // Assigning the day is not enough, because the hook only sees it when it renders again.
  const show = async (day: number) => {
    shownDay = day;
    rerender();
    await waitFor(() => expect(result.current.data.loading).toBe(false));
  };
  // `addMonths` keeps within the target month: 31 January becomes the last day of February, and
  // `set` then makes it 15 February, 9:00. The middle of the month can't be mistaken for a
  // neighbouring month's edge.
  const nextMonth = set(addMonths(today, 1), { date: 15, hours: 9 }).getTime();
  // Next month is visited before the move, so it has already been loaded without the event when
  // the event arrives there.
  await show(nextMonth);
  await show(today);

  const event = findEvent('Glaze review') ?? expect.unreachable();
  const payload = { startDateTime: nextMonth, endDateTime: addHours(nextMonth, 1).getTime() };
  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  const { fetch: send } = globalThis;
  // Holds back the write but lets everything else through, so next month can be shown while the
  // move is still unsaved.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    if (init?.method === 'PUT') await isReleased;
    return send(input, init);
  });
  // A missing event gives an invalid date, whose month is NaN. That equals no month, so the checks
  // also fail if the event has vanished.
  const getMonth = () => new Date(findEvent('Glaze review')?.startDateTime ?? '').getMonth();
  let writing: Promise<void> | undefined;
  // The callback is synchronous, so `act` ends while the write is still held. The month is then
  // checked during the write, after it, and after the day has been shown once more.
  act(() => {
    writing = result.current.operations.updateSingleEvent(toItem(event), payload);
  });
  await show(nextMonth);
  expect(getMonth()).toBe(new Date(nextMonth).getMonth());
  release();
  await act(() => writing);
  expect(getMonth()).toBe(new Date(nextMonth).getMonth());
  await show(nextMonth);
  expect(getMonth()).toBe(new Date(nextMonth).getMonth());

  // Once it has been deleted elsewhere, it must not stay.
  const [account] = result.current.providers.providerStates;
  const colleague = new EventOperations(account?.record ?? expect.unreachable(), anna.token);
  await colleague.delete(event, 'none');
  act(() => result.current.refresh([event.calendarId]));
  await waitFor(() => expect(findEvent('Glaze review')).toBeUndefined());
  unmount();
  await service.close();
});

test('a corrected title leaves the time and place that somebody else has changed meanwhile', async () => {
  const { service, anna } = await startService();
  const calendar = await renderCalendar(anna.token);
  const { result, findEvent, unmount } = calendar;
  await connectGoogle(calendar);
  const event = findEvent('Glaze review') ?? expect.unreachable();
  const item = toItem(event);
  // Taken before the colleague's change, as in a form that was opened earlier. They are sent along
  // below although the user has not touched them.
  const { startDateTime, endDateTime, isAllDay } = item;

  const [record] = result.current.providers.providerStates.map((state) => state.record);
  const colleague = new EventOperations(record ?? expect.unreachable(), anna.token);
  const moved = {
    startDateTime: startDateTime + HOUR,
    endDateTime: endDateTime + HOUR,
    location: 'Kiln room',
  };
  await colleague.update(event, moved, { sendUpdates: 'none', conference: { record: null } });
  const changedAt = Date.now();
  // More than five milliseconds pass, so the next change can't fall into the same millisecond as
  // the colleague's.
  await waitFor(() => expect(Date.now()).toBeGreaterThan(changedAt + 5));

  const { description, attendees, location } = event;
  // Apart from the title, the form repeats what the page knew: the old times and the old place.
  // Writing all of it would undo the colleague's move to "Kiln room", so the fields that differ
  // from `item` are what counts.
  const form = { description, attendees, location: location ?? '', startDateTime, endDateTime, isAllDay };
  const payload = { ...form, summary: 'Glaze talk', recurrence: null };
  await act(() =>
    result.current.operations.handleUpdateEventByForm(item, payload, { recurrenceChanged: false }),
  );
  await waitFor(() => expect(findEvent('Glaze talk')?.location).toBe('Kiln room'));
  expect(Date.parse(findEvent('Glaze talk')?.startDateTime ?? '')).toBe(moved.startDateTime);
  unmount();
  await service.close();
});

/** Responses to these requests of the provider's events arrive only after `release` is called. */
function holdResponses(method: string, path: string) {
  const { fetch: send } = globalThis;
  // An object is returned so that the caller sees `count` grow. `release` is replaced while the
  // promise below is being constructed, thus before the caller can get hold of it.
  const held = { count: 0, release: () => {} };
  const isReleased = new Promise<void>((resolve) => {
    held.release = resolve;
  });
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    // A request without a method is a GET. Everything that doesn't match passes unchanged.
    if ((init?.method ?? 'GET') !== method || !String(input).includes(path)) return send(input, init);
    // Sent without the caller's signal, so the provider handles the request even if the page
    // cancels it. `count` grows only after the response is there, so a count of 1 proves that the
    // provider has answered.
    const response = await send(input, { ...init, signal: null });
    held.count += 1;
    const signal = init?.signal;
    // Since the real request no longer knows the signal, cancelling is imitated here: the caller
    // gets the rejection that its own signal carries. Without a signal this promise stays pending
    // and only `release` ends the wait.
    const isCancelled = new Promise<never>((_, reject) => {
      signal?.addEventListener('abort', () => reject(signal.reason));
    });
    await Promise.race([isReleased, isCancelled]);
    return response;
  });
  return held;
}

test.each(['this', 'the next'])(
  'an event that is discarded while it is being saved is deleted by %s page if it exists all the same',
  async (page) => {
    const { service, anna } = await startService();
    const first = await renderCalendar(anna.token);
    await connectGoogle(first);
    // The default is evaluated only if there is no account, and then it throws.
    const [{ record } = expect.unreachable()] = first.result.current.providers.providerStates;
    const { calendarId } = first.findEvent('Glaze review') ?? expect.unreachable();
    const startDateTime = addHours(today, 14).getTime();
    const payload = {
      summary: 'Lunch with the bank',
      description: '',
      location: '',
      attendees: [],
      isAllDay: false,
      startDateTime,
      endDateTime: startDateTime + HOUR,
      recurrence: null,
      calendarId,
    };
    // Lists the provider's events without the page's hooks, so neither the cache nor an event
    // shown in advance can influence the result.
    const { readEvents } = await readCalendars(record, anna.token);
    const listEvents = async () => {
      // The Swedish format is year-month-day in local time, such as 2030-10-16. `toISOString`
      // would give the day in UTC, which can be a different one.
      const day = new Date(today).toLocaleDateString('sv');
      const events = await readEvents(calendarId, [day, day], new AbortController().signal);
      return events.map(({ summary }) => summary);
    };
    const held = holdResponses('POST', '/events');
    let creating: Promise<boolean> | undefined;
    act(() => {
      creating = first.result.current.createEvent(payload);
    });
    await waitFor(() => expect(held.count).toBe(1));
    // The provider has the event while the page still waits for the response. This is the state in
    // which discarding must not leave the event behind.
    expect(await listEvents()).toContain('Lunch with the bank');

    const isClosed = page === 'the next';
    // Nothing is answered any more, so this page can start to clean up but can't finish. The work
    // has to be left to the next page.
    if (isClosed) vi.mocked(fetch).mockReturnValue(new Promise(() => {}));
    act(() => first.result.current.discardEvent());
    expect(await act(() => creating)).toBe(false);
    // The page is closed before it gets a response.
    const hasLookedUp = () => vi.mocked(fetch).mock.calls.some(([url]) => String(url).includes('/events/'));
    if (isClosed) await waitFor(() => expect(hasLookedUp()).toBe(true));
    // Copied while the page is still mounted, as the state that a page closed at this moment
    // leaves behind.
    const stored = new Map(first.desktop.stored);
    if (isClosed) first.unmount();
    vi.restoreAllMocks();
    const second = isClosed ? await renderCalendar(anna.token, stored) : first;
    await waitFor(async () => expect(await listEvents()).not.toContain('Lunch with the bank'));
    // The note about the discarded event must go as well once it is deleted, or later pages would
    // keep dealing with it.
    await waitFor(() => expect(JSON.stringify([...second.desktop.stored])).not.toContain('Lunch'));
    second.unmount();
    await service.close();
  },
);

// Holding the GET stops the change while the event is still being read, before anything is
// written. Holding the PUT stops it when the provider has already stored the change but the page
// doesn't know yet.
test.each([
  ['is not sent', 'GET'],
  ['is taken back if the provider has received it', 'PUT'],
])('a change of an event that is discarded while it is being saved %s', async (_, method) => {
  const { service, anna } = await startService();
  const calendar = await renderCalendar(anna.token);
  const { result, findEvent, unmount } = calendar;
  await connectGoogle(calendar);
  const event = findEvent('Glaze review') ?? expect.unreachable();
  const item = toItem(event);
  const held = holdResponses(method, `/events/${event.id}`);
  const payload = {
    summary: 'Glaze talk',
    startDateTime: item.startDateTime + HOUR,
    endDateTime: item.endDateTime + HOUR,
  };
  let writing: Promise<void> | undefined;
  act(() => {
    writing = result.current.operations.updateSingleEvent(item, payload);
  });
  await waitFor(() => expect(held.count).toBe(1));
  expect(findEvent('Glaze talk')).toBeDefined();
  // Discarding must end the write without the response, which is still held at this point. The old
  // title and time have to be back by then, and no error is shown, since the user wanted this.
  act(() => result.current.operations.discardSave());
  await act(() => writing);
  expect(findEvent('Glaze review')?.startDateTime).toBe(event.startDateTime);
  expect(document.body.textContent).not.toContain(
    createMainI18n(null).formatMessage('_.calendar.error.updateEvent'),
  );

  held.release();
  // The stored note about the change disappears when nothing is left to undo. Refreshing only then
  // makes sure that the checks below see the provider's final state.
  await waitFor(() => expect(JSON.stringify([...calendar.desktop.stored])).not.toContain('Glaze'));
  act(() => result.current.refresh([event.calendarId]));
  await waitFor(() => expect(result.current.data.loading).toBe(false));
  expect(findEvent('Glaze talk')).toBeUndefined();
  expect(Date.parse(findEvent('Glaze review')?.startDateTime ?? '')).toBe(item.startDateTime);
  unmount();
  await service.close();
});

test('changes that the page could not finish writing are written by the next page', async () => {
  const { service, anna } = await startService();
  const first = await renderCalendar(anna.token);
  await connectGoogle(first);

  // A page that is closed aborts its requests, and can still run for a moment.
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
  const event = first.findEvent('Glaze review') ?? expect.unreachable();
  const startDateTime = addHours(event.startDateTime, 2).getTime();
  const payload = { startDateTime, endDateTime: addHours(startDateTime, 1).getTime() };
  await act(() => first.result.current.operations.updateSingleEvent(toItem(event), payload));
  const renamed = { ...payload, summary: 'Glaze talk' };
  // Both changes start from the same unchanged event and both fail. The second repeats the times
  // and adds a title, so the next page must end up with both.
  await act(() => first.result.current.operations.updateSingleEvent(toItem(event), renamed));
  const stored = new Map(first.desktop.stored);
  first.unmount();
  vi.restoreAllMocks();
  // Without cached events, the next page can know the new title and time only from the desktop
  // storage or from what it has written itself.
  database.clear();

  // The next start is two hours later.
  const { now } = Date;
  // `now` was taken from `Date` before the spy, so this calls the real clock. Time goes on from
  // two hours later instead of standing still.
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 2 * HOUR);
  const second = await renderCalendar(anna.token, stored);
  await waitFor(() => expect(second.findEvent('Glaze talk')).toBeDefined());
  expect(Date.parse(second.findEvent('Glaze talk')?.startDateTime ?? '')).toBe(startDateTime);
  await waitFor(() => expect(JSON.stringify([...second.desktop.stored])).not.toContain('Glaze'));
  second.unmount();
  await service.close();
});

test.each(['onlyThis', 'allEvents', 'thisAndFollowing'] as const)(
  'a repeating event stays where it was dropped before and after the user has chosen "%s"',
  async (scope) => {
    const { service, anna } = await startService();
    const calendar = await renderCalendar(anna.token);
    const { result, unmount } = calendar;
    await connectGoogle(calendar);
    const { operations } = result.current;
    const getEvents = () => result.current.data.result.flatMap(({ events }) => events);
    const event = getEvents().findLast(({ isRecurrent, isAllDay }) => isRecurrent && !isAllDay);
    if (!event) throw new Error('There is no repeating event');
    const item = toItem(event);
    const first = item.startDateTime;
    // Lists how far the series' events near the original start have moved. The limit of 12 hours
    // leaves out the neighbours of even a daily series. `[1]` means one event, one hour later,
    // while a copy left behind would give a second number.
    const getHours = () =>
      getEvents()
        .filter(({ summary, startDateTime }) => {
          return summary === event.summary && Math.abs(Date.parse(startDateTime) - first) < 12 * HOUR;
        })
        .map(({ startDateTime }) => (Date.parse(startDateTime) - first) / HOUR);
    // Plays dropping the event one hour later: the page must show it there at once, before a scope
    // is chosen. The waiting change is taken from the mock's last call, and the caller either
    // undoes it or confirms it.
    const drop = () => {
      const payload = {
        startDateTime: first + HOUR,
        endDateTime: item.endDateTime + HOUR,
        isAllDay: false,
      };
      act(() => operations.moveRecurrentEvent({ item, payload, options: [scope] }));
      expect(getHours()).toEqual([1]);
      return screen.setRecurrentEventPendingUpdate.mock.lastCall?.[0];
    };
    const cancelled = drop();
    act(() => cancelled.shown.undo());
    expect(getHours()).toEqual([0]);

    const seen = new Set<string>();
    const pending = drop();
    // Each look is stored as text: `[1]` becomes "1", a doubled event "0,1" and a missing one an
    // empty text. One single "1" therefore proves that the event neither jumped, doubled nor
    // vanished during the save.
    const timer = setInterval(() => seen.add(String(getHours())), 1);
    await act(() => operations.updateRecurrentEvent(pending, scope));
    await waitFor(() => expect(result.current.data.loading).toBe(false));
    clearInterval(timer);
    expect([...seen]).toEqual(['1']);
    expect(getHours()).toEqual([1]);

    const { fetch: send } = globalThis;
    // Refuses every write but lets reads through, so the page can still load the true state after
    // the failure.
    vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) =>
      init?.method && init.method !== 'GET' ? new Response(null, { status: 400 }) : send(input, init),
    );
    const moved = getEvents().find(({ startDateTime }) => Date.parse(startDateTime) === first + HOUR);
    const again = toItem(moved ?? expect.unreachable());
    // Counted from the original start, so the event goes from 1 to 3. When the write is refused it
    // must return to 1, the position saved before, and not to 0.
    const payload = { startDateTime: first + 3 * HOUR, endDateTime: item.endDateTime + 3 * HOUR };
    act(() => operations.moveRecurrentEvent({ item: again, payload, options: [scope] }));
    expect(getHours()).toEqual([3]);
    const failing = screen.setRecurrentEventPendingUpdate.mock.lastCall?.[0];
    await act(() => operations.updateRecurrentEvent(failing, scope));
    expect(getHours()).toEqual([1]);
    unmount();
    vi.restoreAllMocks();
    await service.close();
  },
);
