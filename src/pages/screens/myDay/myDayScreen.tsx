/*
 * Registers My Day with the app's navigation: its route, keyboard shortcut, deep links and sidebar
 * row. The definition is plain data, but some of its fields are hooks or a component that calls
 * hooks, so they have to be run during rendering. Deep links and clicks on the sidebar row report
 * the same analytics event and differ in its source string.
 */
import { useLocation, useMatch } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useMyDayAutoDismissal } from '../../data/myDay/useMyDayAutoDismissal';
import { useMyDaySidebarOpenState } from '../../data/myDay/useMyDaySidebarOpenState';
import { useSyncMyDayCounter } from '../../data/myDay/useSyncMyDayCounter';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { useRouterSelectMyDay, useRouterSelectTasksMyday } from '../../navigation/routes/navigationHooks';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { getTasksMydayUrl } from '../../navigation/routes/urls';
import type { ScreenDefinition, ScreenSidebarRow } from '../../navigation/ScreenDefinition';
import { MyDayIcon } from '../../widgets/myDay/MyDayIcon';

export const myDayScreen: ScreenDefinition = {
  name: 'myDay',
  isOnFirstScreen: true,
  routes: [
    {
      path: ROUTES_PATHS.myday,
      subPaths: [ROUTES_PATHS.mydayTask, ROUTES_PATHS.mydayTaskActivity, ROUTES_PATHS.mydayEvent],
      // The route's code is imported when this runs, so the definition can be read for its
      // shortcut and sidebar row without it.
      load: async () => (await import('./MyDayRoute')).MyDayRoute,
    },
  ],
  shortcuts: [
    {
      name: 'MYDAY',
      opensView: true,
      useHandler: useRouterSelectTasksMyday,
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.MYDAY' },
    },
  ],
  DeepLinks: MyDayListeners,
  useSidebarRows: useMyDaySidebarRows,
};

/** Also ends the day, because the counter and the "Add to My Day" controls are shown on every route. */
function MyDayListeners(): null {
  const analytics = useAnalytics();
  const selectMyDay = useRouterSelectMyDay();
  const { openSideBar, setHasSuggestionsDeeplink } = useMyDaySidebarOpenState();
  useMyDayAutoDismissal();
  useDeepLink('openmyday', () => {
    analytics?.track('entered_my_day_triggered', { extra_str1: 'deeplink' });
    selectMyDay();
  });
  // The flag outlives this handler: the suggestions list reads it to report that it was shown
  // through a deep link, and then clears it.
  useDeepLink('openmydaysuggestions', () => {
    selectMyDay();
    openSideBar();
    setHasSuggestionsDeeplink(true);
  });
  // It renders nothing and exists for its hooks, which work only while it is mounted.
  return null;
}

function useMyDaySidebarRows(): ScreenSidebarRow[] {
  const analytics = useAnalytics();
  // The hooks inside this literal run in a fixed order on each render, so the row must not become
  // conditional. With `end: false` the match is by prefix, which keeps the row active on paths
  // nested below the one of My Day.
  return [
    {
      id: 'myDay',
      href: getTasksMydayUrl(useLocation().search),
      title: useI18n().formatMessage('_.tasks.sidebar-title.myday'),
      icon: <MyDayIcon isLit />,
      isActive: useMatch({ path: ROUTES_PATHS.myday, end: false }) !== null,
      count: useSyncMyDayCounter(),
      shouldScrollIntoViewOnActive: true,
      onClick: () => analytics?.track('entered_my_day_triggered', { extra_str1: 'nav_bar' }),
    },
  ];
}
