/*
 * Builds the two task rows of the sidebar, next seven days and all tasks, each with a link,
 * counter, active state and click tracking. The hook combines the current URL, the counters and
 * two user settings; the settings affect only what is sent to analytics. The active states come
 * from different sources: the first row compares the route's group type, the second matches the
 * path itself, deeper paths included.
 */
import { CalendarDays, ListChecks } from 'lucide-react';
import { useLocation, useMatch } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthUserSettingsSelector } from '../../auth/useAuthUserSettingsSelector';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { useSyncTaskGroupsShortcutAllTasksCounter } from '../../data/taskGroups/useSyncTaskGroupsShortcutAllTasksCounter';
import { useSyncTaskGroupsShortcutNextSevenDaysCounter } from '../../data/taskGroups/useSyncTaskGroupsShortcutNextSevenDaysCounter';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { getAllTasksUrl, getTasksNextSevenDaysUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import type { ScreenSidebarRow } from '../../navigation/ScreenDefinition';
import './useTasksSidebarRows.css';

/**
 * Kept outside the hook, so the selector gets the same array on every render.
 */
const SETTING_NAMES = ['allMyTasksEntityType', 'nextSevenDaysEntityType'] as const;

export function useTasksSidebarRows(): ScreenSidebarRow[] {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const settings = useAuthUserSettingsSelector(SETTING_NAMES);
  // The current query string is handed to both URL builders.
  const { search } = useLocation();
  const { taskGroupsType } = useRouteParams();
  // `taskGroupsType` defaults to all tasks, so it has that value on the paths of other screens too.
  const isAllTasks = useMatch({ path: ROUTES_PATHS.allTasks, end: false }) !== null;
  const nextSevenDaysCount = useSyncTaskGroupsShortcutNextSevenDaysCounter();
  const allTasksCount = useSyncTaskGroupsShortcutAllTasksCounter();
  // Missing settings are reported as `lists`, since only the value `card` becomes `workspace`.
  const track = (event: string, setting: (typeof SETTING_NAMES)[number]) =>
    analytics?.track(event, { extra_str1: settings?.[setting] === 'card' ? 'workspace' : 'lists' });
  return [
    {
      id: 'nextSevenDays',
      href: getTasksNextSevenDaysUrl(search, null),
      title: formatMessage('_.tasks.page-title.next-seven-days'),
      icon: <CalendarDays className="NextSevenDaysIcon" aria-hidden />,
      isActive: taskGroupsType === TaskGroupsType.NEXT_SEVEN_DAYS,
      count: nextSevenDaysCount,
      // Each row reports its own setting, because the two views have separate entity types.
      onClick: () => track('clicked_next_7_days', 'nextSevenDaysEntityType'),
    },
    {
      id: 'allTasks',
      href: getAllTasksUrl(search),
      title: formatMessage('_.tasks.allMyTasks'),
      icon: <ListChecks className="AllTasksIcon" aria-hidden />,
      isActive: isAllTasks,
      count: allTasksCount,
      onClick: () => track('clicked_all_list', 'allMyTasksEntityType'),
    },
  ];
}
