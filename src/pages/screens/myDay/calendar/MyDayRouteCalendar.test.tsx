/*
 * Checks that the route can open an event that isn't part of today's list. The calendar data and
 * the editor are mocked, so the test covers how the event is found and passed on.
 */
import { render, screen } from '@testing-library/react';
import { addDays, addMinutes, startOfDay } from 'date-fns';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { useCalendarAutoRefresh } from '../../../data/calendar/cache/useCalendarAutoRefresh';
import { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { MyDayRouteCalendar } from './MyDayRouteCalendar';

vi.mock('../../../data/calendar/cache/useCalendarAutoRefresh');
// Shows just the summary, which is enough to tell which event arrived.
vi.mock('./MyDayEventEditor', () => ({
  MyDayEventEditor: ({ event }: { event: CalendarEventRecord | null }) => (
    <div role="dialog">{event?.summary}</div>
  ),
}));

test('a notification before midnight opens an event of the next day', async () => {
  // Five minutes past the next midnight in local time, so the event is tomorrow's at whatever hour
  // the test runs.
  const start = addMinutes(startOfDay(addDays(Date.now(), 1)), 5);
  const event = CalendarEventRecord.create({
    id: 'firing',
    calendarId: 'studio',
    summary: 'Night firing',
    startDateTime: start.toISOString(),
    endDateTime: addMinutes(start, 60).toISOString(),
  });
  const account = {
    record: { id: 'google-1', provider: 'google', name: 'anna@example.com' },
    loading: false,
    calendars: [],
    events: [event],
    unreadCalendarIds: [],
    failedCalendarIds: [],
    hasFailed: false,
  } as const;
  vi.mocked(useCalendarAutoRefresh).mockReturnValue({ loading: false, result: [account] });
  const { wrapper: Page } = await createStoreWrapper({});
  render(
    <Page>
      <MemoryRouter initialEntries={['/myday/events/studio/firing']}>
        <MyDayRouteCalendar />
      </MemoryRouter>
    </Page>,
  );
  // The editor module loads lazily, so the dialog and its text may appear late.
  await expect.poll(async () => (await screen.findByRole('dialog')).textContent).toBe('Night firing');
  // The same event must stay out of the list for today.
  expect(screen.queryByRole('listitem')).toBeNull();
});
