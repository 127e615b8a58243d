import { FILTERS_QUERY_PARAM } from '../../data/filters/FilterState';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { getLocationPathnameParams, type RouteParams } from './getLocationPathnameParams';

export interface RouteLocation {
  readonly pathname: string;
  readonly search: string;
}

interface SearchOptions {
  /** Filters belong to one view, so set this only when opening or closing a pane of the same view. */
  preserveFilters?: boolean | undefined;
}

/** Carries the current query string over to `path`, by default without the filters. */
export function appendSearchToUrl(
  search: string,
  path: string,
  { preserveFilters }: SearchOptions = {},
): string {
  const parameters = new URLSearchParams(search);
  if (!preserveFilters) parameters.delete(FILTERS_QUERY_PARAM);
  return parameters.size > 0 ? `${path}?${parameters}` : path;
}

const encode = encodeURIComponent;

interface TaskOptions {
  taskId?: string | null | undefined;
  taskActivity?: boolean | undefined;
}

function getTaskPath(groupPath: string, { taskId, taskActivity }: TaskOptions): string {
  if (!taskId) return groupPath;
  return `${groupPath}/tasks/${encode(taskId)}${taskActivity ? '/activity' : ''}`;
}

interface MyDayOptions extends TaskOptions {
  calendarId?: string | undefined;
  eventId?: string | undefined;
}

export function getMyDayUrl(search: string, options: MyDayOptions): string {
  const { taskId, calendarId, eventId } = options;
  if (!taskId && (calendarId || eventId)) {
    if (!calendarId || !eventId) {
      throw new Error(`getMyDayUrl(): Not implemented '${JSON.stringify(options)}'`);
    }
    return appendSearchToUrl(search, `/myday/events/${encode(calendarId)}/${encode(eventId)}`);
  }
  return appendSearchToUrl(search, getTaskPath('/myday', options));
}

export function getMyCalendarUrl(search: string): string {
  return appendSearchToUrl(search, '/calendar');
}

export function getAllTasksUrl(search: string): string {
  return appendSearchToUrl(search, '/tasks/all');
}

/** Returns the URL of the view that is shown instead of a list, label or board that doesn't exist. */
export function getNotFoundListUrl(search: string): string {
  return getAllTasksUrl(search);
}

export function getTasksMydayUrl(search: string, taskId?: string | null): string {
  return getMyDayUrl(search, { taskId });
}

export function getTasksNextSevenDaysUrl(search: string, taskId?: string | null): string {
  return appendSearchToUrl(search, getTaskPath('/tasks/next-seven-days', { taskId }));
}

export function getCategoryUrl(
  search: string,
  categoryId: string,
  options: Pick<TaskOptions, 'taskId'> = {},
): string {
  return appendSearchToUrl(search, getTaskPath(`/tasks/lists/${encode(categoryId)}`, options));
}

export function getLabelUrl(search: string, labelId: string): string {
  return appendSearchToUrl(search, `/tags/tag/${encode(labelId)}`);
}

export function getCustomViewUrl(search: string, customViewId: string, taskId?: string | null): string {
  return appendSearchToUrl(search, getTaskPath(`/custom-views/${encode(customViewId)}`, { taskId }));
}

/** If several of these options are set, the first one wins. */
const BOARD_PANES = ['members', 'tags', 'sections', 'archive', 'automations'] as const;

interface BoardOptions extends SearchOptions, Partial<Record<(typeof BOARD_PANES)[number], boolean>> {
  taskId?: string | undefined;
  /** True opens the activity pane with nothing selected. */
  activityId?: string | boolean | undefined;
  /** Includes the origin, for a link that is used outside the application. */
  absolutePath?: boolean | undefined;
}

function getBoardPanePath({ taskId, activityId, ...options }: BoardOptions): string {
  if (taskId) return `/tasks/${encode(taskId)}`;
  if (activityId) return getActivityPath(activityId);
  const pane = BOARD_PANES.find((name) => options[name]);
  return pane ? `/${pane}` : '';
}

function getActivityPath(activityId: string | boolean): string {
  return activityId === true ? '/activity' : `/activity/${encode(activityId)}`;
}

export function getBoardUrl(search: string, boardId: string, options: BoardOptions = {}): string {
  const origin = options.absolutePath ? location.origin : '';
  const path = `${origin}/boards/${encode(boardId)}${getBoardPanePath(options)}`;
  return appendSearchToUrl(search, path, options);
}

export function getGroceryBoardUrl(search: string, groceryBoardId: string): string {
  return appendSearchToUrl(search, `/grocery-boards/${encode(groceryBoardId)}`);
}

export function getCardUrl(
  search: string,
  boardId: string,
  cardId: string,
  isViaActivity = false,
  activity: string | boolean = false,
  isInCustomView = false,
): string {
  const group = `/${isInCustomView ? 'custom-views' : 'boards'}/${encode(boardId)}`;
  const path = `${group}${isViaActivity ? '/activity' : ''}/tasks/${encode(cardId)}`;
  return appendSearchToUrl(search, activity ? path + getActivityPath(activity) : path, {
    preserveFilters: true,
  });
}

function getGroupPath(params: RouteParams): string {
  const { selectedCategoryId, selectedBoardId, selectedCustomViewId, selectedLabelId } = params;
  switch (params.taskGroupsType) {
    case TaskGroupsType.CATEGORY:
      return `/tasks/lists/${encode(selectedCategoryId ?? '')}`;
    case TaskGroupsType.BOARD:
      return `/boards/${encode(selectedBoardId ?? '')}${params.selectedBoardActivityId ? '/activity' : ''}`;
    case TaskGroupsType.CUSTOM_VIEW:
      return `/custom-views/${encode(selectedCustomViewId ?? '')}`;
    case TaskGroupsType.LABEL:
      return `/tags/tag/${encode(selectedLabelId ?? '')}`;
    case TaskGroupsType.NEXT_SEVEN_DAYS:
      return '/tasks/next-seven-days';
    case TaskGroupsType.MYDAY:
      return '/myday';
    default:
      return '/tasks/all';
  }
}

/** Lists and labels have no route for a task's activity. */
const WITHOUT_ACTIVITY: ReadonlySet<TaskGroupsType> = new Set([
  TaskGroupsType.CATEGORY,
  TaskGroupsType.LABEL,
]);

/** Returns the URL that opens the task in the view of the given location. */
export function getTaskUrl(
  { pathname, search }: RouteLocation,
  { preserveFilters, taskId, taskActivity }: TaskOptions & SearchOptions,
): string {
  const params = getLocationPathnameParams(pathname);
  const hasActivity = taskActivity && !WITHOUT_ACTIVITY.has(params.taskGroupsType);
  const path = getTaskPath(getGroupPath(params), { taskId, taskActivity: hasActivity });
  return appendSearchToUrl(search, path, { preserveFilters });
}

/** Returns the URL of the location's view with no task open. */
export function getTaskDeselectedUrl(location: RouteLocation, preserveFilters?: boolean): string {
  return getTaskUrl(location, { preserveFilters });
}
