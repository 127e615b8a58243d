/*
 * Gathers external events, cards and tasks into the sources that the calendar grid draws, and
 * passes on the accounts and the loading state. The settings for birthdays, cards and tasks decide
 * what goes in. Each new set of sources is compared with the previous one through a ref, which an
 * effect updates after the render.
 */
import { endOfDay } from 'date-fns';
import { useAtomValue } from 'jotai';
import { useEffect, useMemo, useRef } from 'react';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { useCalendarAutoRefresh } from '../../data/calendar/cache/useCalendarAutoRefresh';
import { cardsAssignedToMeByDayState, tasksByDayState } from '../../data/calendar/myCalendar/localItems';
import {
  type MyCalendarData,
  myCalendarBirthdayCalendarsState,
  myCalendarEventsState,
} from '../../data/calendar/myCalendar/myCalendarData';
import {
  myCalendarShowPersonalTasksState,
  myCalendarShowWorkspaceTasksState,
} from '../../data/calendar/myCalendar/myCalendarSettings';
import { formatDay } from '../../data/calendar/records/localDay';
import { type CalendarSources, NO_DAYS } from '../../widgets/calendarGrid/calendarSources';
import type { CalendarView } from '../../widgets/calendarGrid/useCalendarView';
import { groupExternalEvents } from './groupExternalEvents';
import { mergeAccounts } from './mergeAccounts';
import { reuseUnchangedItems } from './reuseUnchangedItems';

/**
 * The starting value of the ref below, so that the first comparison has something to compare with.
 */
const NOTHING: CalendarSources = { events: NO_DAYS, cards: NO_DAYS, tasks: NO_DAYS };

/** Returns everything that the calendar shows from `firstDay` to the end of `lastDay`. */
export function useCalendarData(
  { isoWeekStartDay, startDate, period }: CalendarView,
  firstDay: number,
  lastDay: number,
): { sources: CalendarSources; accounts: MyCalendarData['result']; loading: boolean } {
  const weekStart = isoWeekStartDay as IsoWeekday;
  const { result, loading } = useCalendarAutoRefresh(weekStart, startDate);
  // A month is read with the days that complete its weeks, but an agenda can go beyond them.
  const lastMonth = formatDay(period === 'agenda' ? lastDay : startDate.getTime());
  // Outside an agenda, this asks for the day of `startDate` and the result is left out of
  // `events`. The hook still has to run, because hooks can't be conditional.
  const next = useAtomValue(
    myCalendarEventsState({ isoWeekStartDay: weekStart, startDateString: lastMonth }),
  );
  const showBirthdays = useAtomValue(myCalendarBirthdayCalendarsState);
  const events = useMemo(
    () =>
      groupExternalEvents(period === 'agenda' ? mergeAccounts(result, next.result) : result, {
        isMonth: period === 'month',
        showBirthdays,
      }),
    [result, next, period, showBirthdays],
  );
  const cards = useAtomValue(cardsAssignedToMeByDayState);
  const tasks = useAtomValue(tasksByDayState);
  const showCards = useAtomValue(myCalendarShowWorkspaceTasksState);
  const showTasks = useAtomValue(myCalendarShowPersonalTasksState);
  const last = useRef(NOTHING);
  const sources = useMemo(() => {
    // A hidden kind gets the shared `NO_DAYS`, so it stays the same object from one render to the
    // next.
    const all: CalendarSources = {
      events,
      cards: showCards ? { allDay: cards.allDay, slotted: cards.slottedByDay } : NO_DAYS,
      tasks: showTasks ? tasks : NO_DAYS,
    };
    // If `lastDay` is midnight on 7 June, the interval ends at 23:59:59.999 on that day, so its
    // items belong to it.
    const interval = { startDateTime: firstDay, endDateTime: endOfDay(lastDay).getTime() };
    return reuseUnchangedItems(all, last.current, interval);
  }, [events, cards, tasks, showCards, showTasks, firstDay, lastDay]);
  // Written after the commit, so a render that React discards can't become the basis of the next
  // comparison.
  useEffect(() => {
    last.current = sources;
  }, [sources]);
  // In an agenda, `accounts` and `loading` come from the first read alone. The second read shows
  // up only in `sources`.
  return { sources, accounts: result, loading };
}
