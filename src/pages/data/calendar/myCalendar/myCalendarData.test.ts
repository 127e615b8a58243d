import { createStore } from 'jotai';
import { expect, test, vi } from 'vitest';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import { forgetOtherMonths, myCalendarEventsState, myCalendarProvidersState } from './myCalendarData';

const readEvents = vi.hoisted(() => vi.fn(async () => []));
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

  readEvents.mockClear();
  forgetOtherMonths(['2026-04-01', '2026-10-01']);
  await showMay();
  expect(readEvents).not.toHaveBeenCalled();

  forgetOtherMonths(['2026-06-01', '2026-12-01']);
  await showMay();
  expect(readEvents).toHaveBeenCalled();
});
