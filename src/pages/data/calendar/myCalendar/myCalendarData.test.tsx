/*
 * Checks which months stay in memory and how months and all-day events react to another time zone.
 * Each test fills a new store with one account, whose single calendar is served by the shared
 * `readEvents` mock. Subscribing to a month starts the reading, and polling waits for its result.
 */
import { createStore } from 'jotai';
import { expect, test, vi } from 'vitest';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { forgetOtherMonths, myCalendarEventsState, myCalendarProvidersState } from './myCalendarData';

/**
 * The declared return type lets a test supply events, although the default is an empty list.
 */
const readEvents = vi.hoisted(() =>
  vi.fn(async (_calendarId: string, _days: readonly string[]): Promise<CalendarEventRecord[]> => []),
);
vi.mock('./readCalendars', () => ({
  readCalendars: async () => ({ calendars: [{ id: 'work' }], readEvents }),
}));

test('a month stays in memory until it is forgotten', async () => {
  const store = createStore();
  store.set(myCalendarProvidersState, [{ id: 'account', provider: 'google' } as CalendarProviderRecord]);
  const showMay = async () => {
    const may = myCalendarEventsState({ isoWeekStartDay: 1, startDateString: '2026-05-20' });
    const hide = store.sub(may, () => {});
    await expect.poll(() => store.get(may)).toMatchObject({ loading: false, result: [{}] });
    hide();
  };
  await showMay();
  expect(readEvents).toHaveBeenCalled();

  // Without this, the calls of the first showing would still count below.
  readEvents.mockClear();
  // May lies between April and October and is kept, while the later range from June on drops it.
  forgetOtherMonths(['2026-04-01', '2026-10-01']);
  await showMay();
  expect(readEvents).not.toHaveBeenCalled();

  forgetOtherMonths(['2026-06-01', '2026-12-01']);
  await showMay();
  expect(readEvents).toHaveBeenCalled();
});

test('a month is still read from its first day after the time zone has changed', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // This month is known, but nothing shows it yet.
  const june = myCalendarEventsState({ isoWeekStartDay: 1, startDateString: '2026-06-20' });
  // The zone changes after the atom is created but before anything subscribes, so a first day
  // fixed at creation would be midnight in Berlin, which is still 31 May in New York.
  vi.stubEnv('TZ', 'America/New_York');
  readEvents.mockClear();
  const store = createStore();
  store.set(myCalendarProvidersState, [{ id: 'account', provider: 'google' } as CalendarProviderRecord]);
  const hide = store.sub(june, () => {});
  await expect.poll(() => readEvents.mock.calls[0]?.[1]).toEqual(['2026-06-01', '2026-07-05']);
  hide();
  vi.unstubAllEnvs();
});

test('an all-day event stays on its day when the time zone changes', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // Month 7 is August. This midnight is 22:00 UTC on 9 August, which would put the event on 9
  // August in New York if it stayed the same instant.
  const midnight = new Date(2026, 7, 10).toISOString();
  const fair = CalendarEventRecord.create({ isAllDay: true, startDateTime: midnight, endDateTime: midnight });
  readEvents.mockResolvedValue([fair]);
  const store = createStore();
  store.set(myCalendarProvidersState, [{ id: 'account', provider: 'google' } as CalendarProviderRecord]);
  const august = myCalendarEventsState({ isoWeekStartDay: 1, startDateString: '2026-08-01' });
  const hide = store.sub(august, () => {});
  await expect.poll(() => store.get(august).result[0]?.events).toEqual([fair]);

  vi.stubEnv('TZ', 'America/New_York');
  window.dispatchEvent(new Event('focus'));
  // The same expression now gives 04:00 UTC on 10 August, because the zone has changed in between.
  const newMidnight = new Date(2026, 7, 10).toISOString();
  // There is no polling here, so the events already read must have moved as soon as the focus
  // event has been handled.
  expect(store.get(august).result[0]?.events).toEqual([
    { ...fair, startDateTime: newMidnight, endDateTime: newMidnight },
  ]);
  hide();
});
