/*
 * Checks which days the calendar shows when the period changes, a day passes or the time zone
 * moves. The tests render the hook with nothing but `Date` faked, make changes within `act` and
 * then read the start date from the latest render. The storage is emptied first, because a stored
 * period would decide how the next test opens.
 */
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { CalendarPeriod } from './calendarPeriod';
import { type CalendarView, useCalendarView, useFollowToday } from './useCalendarView';

const STORAGE_KEY = 'myCalendar/timePeriodState/my_calendar';

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-11T13:00') });
  return () => {
    vi.useRealTimers();
  };
});

const renderView = () => {
  const { result } = renderHook(() => useCalendarView({ mode: 'my_calendar' }));
  const run = (change: (view: CalendarView) => void) => {
    // `result.current` is read anew for every change, since the functions of an earlier render
    // still hold its period and start date.
    act(() => change(result.current));
    // The Swedish format is year, month and day in local time. An ISO string would show the day in
    // UTC.
    return [result.current.period, result.current.startDate.toLocaleDateString('sv')];
  };
  return run;
};

test('a new period shows today if it was in view, and otherwise what was in view', () => {
  const run = renderView();
  expect(run((view) => view.changePeriod('month'))).toEqual(['month', '2026-03-01']);
  expect(run((view) => view.changePeriod('day'))).toEqual(['day', '2026-03-11']);
  expect(run((view) => view.changePeriod('month'))).toEqual(['month', '2026-03-01']);
  expect(run((view) => view.forward())).toEqual(['month', '2026-04-01']);
  // April doesn't contain 11 March, so its first day is kept instead of today.
  expect(run((view) => view.changePeriod('day'))).toEqual(['day', '2026-04-01']);
  expect(run((view) => view.back())).toEqual(['day', '2026-03-31']);
});

test('the period is stored on this computer, the date is not', () => {
  const run = renderView();
  run((view) => view.navigateToDay(new Date('2026-05-05T09:00')));
  // The quotes are there because the storage holds JSON.
  expect(localStorage.getItem(STORAGE_KEY)).toBe('"day"');
  expect(renderView()(() => {})).toEqual(['day', '2026-03-11']);
});

test('the same day is shown from midnight after a flight to the west', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const { result } = renderHook(() => useCalendarView({ mode: 'my_calendar' }));
  act(() => result.current.changePeriod('day'));
  act(() => void result.current.forward());
  vi.stubEnv('TZ', 'America/New_York');
  // Period and day are unchanged, so the start is computed again only if the time zone state
  // changes. Noon on the 12th in Berlin is 07:00 on the 12th in New York, but midnight would be
  // 19:00 on the 11th.
  act(() => window.dispatchEvent(new Event('focus')));
  const { startDate, dateRange } = result.current;
  expect([startDate, new Date(dateRange[0])].map((date) => date.toLocaleString('sv'))).toEqual([
    '2026-03-12 00:00:00',
    '2026-03-12 00:00:00',
  ]);
  vi.unstubAllEnvs();
});

test.each<[CalendarPeriod, before: string, after: string, shown: string]>([
  ['day', '2026-12-31T23:59', '2027-01-01T00:00', '2027-01-01'],
  ['week', '2027-01-03T23:59', '2027-01-04T00:00', '2027-01-04'],
  // The last days of December and the first of January are also in the grid of the other month.
  ['month', '2026-12-31T23:59', '2027-01-01T00:00', '2027-01-01'],
  ['agenda', '2026-12-28T18:00', '2026-12-31T08:00', '2026-12-31'],
])('a %s with today, left open from %s to %s, then shows %s', (period, before, after, shown) => {
  const renderFrom = (isOtherPeriod: boolean) => {
    vi.setSystemTime(new Date(before));
    const { result, rerender } = renderHook(() => {
      const view = useCalendarView({ mode: 'my_calendar' });
      useFollowToday(view, Date.now());
      return view;
    });
    act(() => result.current.changePeriod(period));
    // One period back, today is out of view, and the new day must not move the calendar.
    if (isOtherPeriod) act(() => void result.current.back());
    const first = result.current.startDate;
    vi.setSystemTime(new Date(after));
    // Passes the new time to `useFollowToday`, whose effect runs because the day differs.
    rerender();
    return [first, result.current.startDate].map((date) => date.toLocaleDateString('sv'));
  };
  expect(renderFrom(false)[1]).toBe(shown);
  const [chosen, later] = renderFrom(true);
  expect(later).toBe(chosen);
});
