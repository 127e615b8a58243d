/*
 * Connects the calendar to the app's navigation through a route, a shortcut, a deep link and a
 * sidebar row. This module imports the route and its cache reader only inside `load`, so
 * registering the screen doesn't pull them in. The shortcut and the deep link both go through
 * `useRouterSelectMyCalendar`, while the sidebar row carries a URL.
 */
import { Calendar } from 'lucide-react';
import { useLocation, useMatch } from 'react-router';
import { logErrorBound } from '../../../base/logError';
import { useI18n } from '../../../i18n/useI18n';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { useRouterSelectMyCalendar } from '../../navigation/routes/navigationHooks';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { getMyCalendarUrl } from '../../navigation/routes/urls';
import type { ScreenDefinition, ScreenSidebarRow } from '../../navigation/ScreenDefinition';
import './calendarScreen.css';

export const calendarScreen: ScreenDefinition = {
  name: 'calendar',
  routes: [
    {
      path: ROUTES_PATHS.myCalendar,
      async load() {
        const [{ MyCalendarRoute }, { readCalendarsAhead }] = await Promise.all([
          import('./MyCalendarRoute'),
          import('../../data/calendar/cache/calendarCache'),
        ]);
        // The route waits until this read settles. A failure goes to the error logger, and the
        // calendar still opens.
        await readCalendarsAhead().catch(logErrorBound('calendarScreen: events'));
        return MyCalendarRoute;
      },
    },
  ],
  shortcuts: [
    {
      name: 'MY_CALENDAR',
      opensView: true,
      useHandler: useRouterSelectMyCalendar,
      help: { section: 'basic', text: '_.tasks.myCalendar' },
    },
    // The calendar binds this one itself.
    { name: 'CREATE_CALENDAR_EVENT' },
  ],
  DeepLinks: CalendarDeepLinks,
  useSidebarRows: useCalendarSidebarRows,
};

function CalendarDeepLinks(): null {
  const selectMyCalendar = useRouterSelectMyCalendar();
  useDeepLink('calendartab', () => selectMyCalendar());
  return null;
}

function useCalendarSidebarRows(): ScreenSidebarRow[] {
  // Hooks are called inside this literal, so the row must be built on each render without a
  // condition around it.
  return [
    {
      id: 'myCalendar',
      href: getMyCalendarUrl(useLocation().search),
      title: useI18n().formatMessage('_.tasks.myCalendar'),
      icon: <Calendar className="MyCalendarIcon" aria-hidden />,
      isActive: useMatch(ROUTES_PATHS.myCalendar) !== null,
    },
  ];
}
