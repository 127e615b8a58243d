import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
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
import { formatDay } from '../../data/calendar/records/zonedTime';
import { type CalendarSources, NO_DAYS } from '../../widgets/calendarGrid/calendarSources';
import type { CalendarView } from '../../widgets/calendarGrid/useCalendarView';
import { groupExternalEvents } from './groupExternalEvents';
import { mergeAccounts } from './mergeAccounts';

/** Returns everything that the calendar shows. `lastDay` may be in the month after the view's start. */
export function useCalendarData(
  { isoWeekStartDay, startDate, period }: CalendarView,
  lastDay: Date,
): { sources: CalendarSources; accounts: MyCalendarData['result']; loading: boolean } {
  const weekStart = isoWeekStartDay as IsoWeekday;
  const { result, loading } = useCalendarAutoRefresh(weekStart, startDate);
  const next = useAtomValue(
    myCalendarEventsState({ isoWeekStartDay: weekStart, startDateString: formatDay(lastDay.getTime()) }),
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
  const sources = useMemo(
    (): CalendarSources => ({
      events,
      cards: showCards ? { allDay: cards.allDay, slotted: cards.slottedByDay } : NO_DAYS,
      tasks: showTasks ? tasks : NO_DAYS,
    }),
    [events, cards, tasks, showCards, showTasks],
  );
  return { sources, accounts: result, loading };
}
