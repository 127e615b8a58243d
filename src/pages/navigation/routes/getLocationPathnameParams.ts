import { matchPath } from 'react-router';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { ROUTES_PATHS, type RoutesPathsKey } from './ROUTES_PATHS';

/** The view, records and panes that a path selects. */
export interface RouteParams {
  readonly taskGroupsType: TaskGroupsType;
  readonly isMyDay: boolean;
  readonly isMyCalendar: boolean;
  /** True only while none of the board's panes is open. */
  readonly isBoard: boolean;
  readonly isBoardMembers: boolean;
  readonly isBoardTags: boolean;
  readonly isSections: boolean;
  readonly isArchive: boolean;
  readonly isBoardAutomations: boolean;
  readonly selectedCalendarId: string | null;
  readonly selectedEventId: string | null;
  readonly selectedCategoryId: string | null;
  readonly selectedBoardId: string | null;
  readonly selectedTaskId: string | null;
  readonly selectedLabelId: string | null;
  readonly selectedWorkspaceId: string | null;
  readonly selectedCustomViewId: string | null;
  readonly selectedGroceryBoardId: string | null;
  /** The ID of one activity, or true if the activity pane is open without a selection. */
  readonly selectedBoardActivityId: string | boolean;
  readonly selectedTaskActivityId: string | boolean;
}

const GROUPS_TYPES: readonly (readonly [path: string, type: TaskGroupsType])[] = [
  ['/tasks/all', TaskGroupsType.ALL_TASKS],
  ['/tasks/lists', TaskGroupsType.CATEGORY],
  ['/tasks/next-seven-days', TaskGroupsType.NEXT_SEVEN_DAYS],
  ['/tags', TaskGroupsType.LABEL],
  ['/boards', TaskGroupsType.BOARD],
  ['/custom-views', TaskGroupsType.CUSTOM_VIEW],
  ['/grocery-boards', TaskGroupsType.GROCERY_BOARD],
];

export function getTaskGroupTypeByRoutesPathsKey(key: RoutesPathsKey): TaskGroupsType {
  const found = GROUPS_TYPES.find(([path]) => ROUTES_PATHS[key].startsWith(path));
  return found?.[1] ?? TaskGroupsType.MYDAY;
}

const MY_DAY: ReadonlySet<RoutesPathsKey> = new Set([
  'myday',
  'mydayTask',
  'mydayTaskActivity',
  'mydayEvent',
  'workspace',
]);

const KEYS = Object.keys(ROUTES_PATHS) as RoutesPathsKey[];

export function getLocationPathnameParams(pathname: string): RouteParams {
  const key = KEYS.find((candidate) => matchPath(ROUTES_PATHS[candidate], pathname));
  const params: Partial<Record<string, string>> = key
    ? { ...matchPath(ROUTES_PATHS[key], pathname)?.params }
    : {};
  const read = (name: string) => (params[name] === undefined ? null : decodeURIComponent(params[name]));
  // A path without an activity ID opens the activity pane with nothing selected.
  const activityId = read('activityId') ?? true;
  return {
    taskGroupsType: key ? getTaskGroupTypeByRoutesPathsKey(key) : TaskGroupsType.ALL_TASKS,
    isMyDay: !!key && MY_DAY.has(key),
    isMyCalendar: key === 'myCalendar',
    isBoard: key === 'board',
    isBoardMembers: key === 'boardMembers',
    isBoardTags: key === 'boardTags',
    isSections: key === 'sections',
    isArchive: key === 'archive',
    isBoardAutomations: key === 'boardAutomations',
    selectedCalendarId: read('calendarId'),
    selectedEventId: read('eventId'),
    selectedCategoryId: read('categoryId'),
    selectedBoardId: read('boardId'),
    selectedTaskId: read('taskId'),
    selectedLabelId: read('labelId'),
    selectedWorkspaceId: read('workspaceId'),
    selectedCustomViewId: read('customViewId'),
    selectedGroceryBoardId: read('groceryBoardId'),
    selectedBoardActivityId: !!key?.startsWith('boardActivity') && activityId,
    selectedTaskActivityId: !!key && /TaskActivity(Id)?$/.test(key) && activityId,
  };
}
