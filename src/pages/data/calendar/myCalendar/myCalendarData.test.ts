/*
 * Checks how long a month's events stay in memory, and that the days to read follow the time zone
 * in force when the month is first shown.
 */
import { createStore } from 'jotai';
import { expect, test, vi } from 'vitest';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { forgetOtherMonths, myCalendarEventsState, myCalendarProvidersState } from './myCalendarData';

/**
 * Vitest moves `vi.mock` above the imports, so the function that its factory uses must be hoisted
 * too.
 */
const readEvents = vi.hoisted(() => vi.fn(async (_calendarId: string, _days: readonly string[]) => []));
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
    // Unsubscribing matters: the next call must show the month afresh, which would reveal a second
    // read.
    hide();
  };
  await showMay();
  expect(readEvents).toHaveBeenCalled();

  // Clearing drops the recorded calls but keeps the implementation.
  readEvents.mockClear();
  forgetOtherMonths(['2026-04-01', '2026-10-01']);
  await showMay();
  expect(readEvents).not.toHaveBeenCalled();

  // May lies outside this range, unlike the one from April to October, so it has to be read again.
  forgetOtherMonths(['2026-06-01', '2026-12-01']);
  await showMay();
  expect(readEvents).toHaveBeenCalled();
});

test('a month is still read from its first day after the time zone has changed', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // This month is known, but nothing shows it yet.
  const june = myCalendarEventsState({ isoWeekStartDay: 1, startDateString: '2026-06-20' });
  vi.stubEnv('TZ', 'America/New_York');
  readEvents.mockClear();
  const store = createStore();
  store.set(myCalendarProvidersState, [{ id: 'account', provider: 'google' } as CalendarProviderRecord]);
  const hide = store.sub(june, () => {});
  // 1 June 2026 is a Monday, and the week of 30 June ends on Sunday, 5 July. Midnight in Berlin
  // would be 18:00 on 31 May in New York, and so in the week before.
  await expect.poll(() => readEvents.mock.calls[0]?.[1]).toEqual(['2026-06-01', '2026-07-05']);
  hide();
  vi.unstubAllEnvs();
});
