import { type NavigateOptions, useLocation, useNavigate } from 'react-router';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import {
  getAllTasksUrl,
  getBoardUrl,
  getCardUrl,
  getCategoryUrl,
  getCustomViewUrl,
  getMyCalendarUrl,
  getMyDayUrl,
  getTaskDeselectedUrl,
  getTasksMydayUrl,
  getTasksNextSevenDaysUrl,
  getTaskUrl,
  type RouteLocation,
} from './urls';

type BoardOptions = NonNullable<Parameters<typeof getBoardUrl>[2]>;

/** Creates a hook that returns a stable function, which navigates to the URL that `getUrl` builds. */
function createNavigationHook<Parameters extends unknown[]>(
  getUrl: (current: RouteLocation, ...parameters: Parameters) => string,
  options?: NavigateOptions,
) {
  // biome-ignore lint/correctness/noComponentHookFactories: each hook is created once, when the module loads.
  return function useNavigation(): (...parameters: Parameters) => void {
    const navigate = useNavigate();
    const current = useLocation();
    return useStableCallback((...parameters) => void navigate(getUrl(current, ...parameters), options));
  };
}

interface ClearOptions {
  clearSearchString?: boolean;
}

export const useRouterSelectMyDay = createNavigationHook(
  ({ search }, { clearSearchString, ...options }: Parameters<typeof getMyDayUrl>[1] & ClearOptions = {}) =>
    getMyDayUrl(clearSearchString ? '' : search, options),
);
export const useRouterSelectEvent = createNavigationHook(({ search }, calendarId: string, eventId: string) =>
  getMyDayUrl(search, { calendarId, eventId }),
);
/** Closes the event's dialog. A push would ask about its unsaved input, which has been saved or discarded by now. */
export const useDeselectEvent = createNavigationHook(({ search }) => getMyDayUrl(search, {}), {
  replace: true,
});
export const useRouterSelectMyCalendar = createNavigationHook(
  ({ search }, { clearSearchString }: ClearOptions = {}) => getMyCalendarUrl(clearSearchString ? '' : search),
);
export const useRouterSelectAllTasks = createNavigationHook(({ search }) => getAllTasksUrl(search));
export const useRouterSelectTasksMyday = createNavigationHook(({ search }, taskId: string | null = null) =>
  getTasksMydayUrl(search, taskId),
);
export const useRouterSelectTasksNextSevenDays = createNavigationHook(
  ({ search }, taskId: string | null = null) => getTasksNextSevenDaysUrl(search, taskId),
);
export const useRouterSelectCategory = createNavigationHook(
  ({ search }, categoryId: string, options?: Parameters<typeof getCategoryUrl>[2]) =>
    getCategoryUrl(search, categoryId, options),
);
export const useRouterSelectCustomView = createNavigationHook(({ search }, customViewId: string) =>
  getCustomViewUrl(search, customViewId),
);

export const useRouterSelectTask = createNavigationHook(
  (current, taskId: string, taskActivity?: boolean, location: RouteLocation = current) =>
    getTaskUrl(location, { taskId, taskActivity, preserveFilters: true }),
);
export const useRouterDeselectTask = createNavigationHook((current) => getTaskDeselectedUrl(current, true));
/** Closes a task that has disappeared. A push would ask about dialogs that stay open, and Back would lead to the task. */
export const useDeselectRemovedTask = createNavigationHook((current) => getTaskDeselectedUrl(current, true), {
  replace: true,
});
export const useRouterSelectTaskActivity = createNavigationHook(
  (current, boardId: string | null, taskId: string, activity: string | boolean, isInCustomView?: boolean) =>
    boardId
      ? getCardUrl(current.search, boardId, taskId, false, activity, isInCustomView)
      : getTaskUrl(current, { taskId, taskActivity: !!activity, preserveFilters: true }),
);
export const useRouterDeselectTaskActivity = createNavigationHook(
  (current, boardId: string | null, taskId: string, isInCustomView?: boolean) =>
    boardId
      ? getCardUrl(current.search, boardId, taskId, false, false, isInCustomView)
      : getTaskUrl(current, { taskId, preserveFilters: true }),
);
export const useRouterSelectMydayTaskActivity = createNavigationHook(({ search }, taskId: string) =>
  getMyDayUrl(search, { taskId, taskActivity: true }),
);
export const useRouterDeselectMydayTaskActivity = createNavigationHook(({ search }, taskId: string) =>
  getMyDayUrl(search, { taskId }),
);

/** Opens a board, by default without the filters of the current view. `useBoardRouter` opens its panes. */
export const useRouterSelectBoard = createNavigationHook(
  ({ search }, boardId: string, options?: BoardOptions) => getBoardUrl(search, boardId, options),
);
