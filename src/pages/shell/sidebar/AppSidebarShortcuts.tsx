import { CalendarDays, ListChecks } from 'lucide-react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthUserSettingsSelector } from '../../auth/useAuthUserSettingsSelector';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { useSyncTaskGroupsShortcutAllTasksCounter } from '../../data/taskGroups/useSyncTaskGroupsShortcutAllTasksCounter';
import { useSyncTaskGroupsShortcutNextSevenDaysCounter } from '../../data/taskGroups/useSyncTaskGroupsShortcutNextSevenDaysCounter';
import { getAllTasksUrl, getTasksNextSevenDaysUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { AppSidebarListItem } from './AppSidebarListItem';
import './AppSidebarShortcuts.css';

const NAMES = ['allMyTasksEntityType', 'nextSevenDaysEntityType'] as const;

/** The views that everybody has. */
export function AppSidebarShortcuts() {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const settings = useAuthUserSettingsSelector(NAMES);
  const { pathname, search } = useLocation();
  const { taskGroupsType } = useRouteParams();
  const nextSevenDaysCount = useSyncTaskGroupsShortcutNextSevenDaysCounter();
  const allTasksCount = useSyncTaskGroupsShortcutAllTasksCounter();
  const track = (event: string, setting: (typeof NAMES)[number]) =>
    analytics?.track(event, { extra_str1: settings?.[setting] === 'card' ? 'workspace' : 'lists' });
  return (
    <ul className="AppSidebarShortcuts">
      <AppSidebarListItem
        href={getTasksNextSevenDaysUrl(search, null)}
        title={formatMessage('_.tasks.page-title.next-seven-days')}
        icon={<CalendarDays className="AppSidebarShortcuts__days" aria-hidden />}
        isActive={taskGroupsType === TaskGroupsType.NEXT_SEVEN_DAYS}
        count={nextSevenDaysCount}
        onClick={() => track('clicked_next_7_days', 'nextSevenDaysEntityType')}
      />
      <AppSidebarListItem
        href={getAllTasksUrl(search)}
        title={formatMessage('_.tasks.allMyTasks')}
        icon={<ListChecks className="AppSidebarShortcuts__ticks" aria-hidden />}
        // The first address only leads on, and reads as all tasks for want of anything else.
        isActive={taskGroupsType === TaskGroupsType.ALL_TASKS && pathname !== '/'}
        count={allTasksCount}
        onClick={() => track('clicked_all_list', 'allMyTasksEntityType')}
      />
    </ul>
  );
}
