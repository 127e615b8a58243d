/*
 * Declares everything that the tasks screen adds to the app: routes, keyboard shortcuts, deep
 * links and sidebar rows. Route components are imported lazily, while the handlers here load with
 * the screen definition. Adding a task or list goes through deep links: a shortcut pushes an
 * action, and whichever component listens for it reacts, so the shortcut needs no reference to the
 * field.
 */
import { useContext } from 'react';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { TypeAheadContext } from '../../kit/keys/TypeAhead';
import { DeepLinkerContext, useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { usePushDeepLink } from '../../navigation/deepLinks/usePushDeepLink';
import {
  useRouterSelectAllTasks,
  useRouterSelectCategory,
  useRouterSelectTask,
  useRouterSelectTasksNextSevenDays,
} from '../../navigation/routes/navigationHooks';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { useTasksSidebarRows } from './useTasksSidebarRows';

/**
 * Lists and labels share one component, so they share this loader. Importing `taskRoutes` rather
 * than the component's own file keeps all routes in one chunk.
 */
const loadTasksRoute = async () => (await import('./taskRoutes')).TasksRouteWrapper;

/**
 * A shortcut with `useHandler` is handled here. Entries with only `help` are bound elsewhere and
 * are listed for the shortcuts overview, so removing one drops its description and not the key
 * itself.
 */
export const tasksScreen: ScreenDefinition = {
  name: 'tasks',
  isOnFirstScreen: true,
  routes: [
    {
      path: ROUTES_PATHS.allTasks,
      subPaths: [ROUTES_PATHS.allTasksTask, ROUTES_PATHS.allTasksTaskActivity],
      // The dynamic import resolves to the same module for each route, so opening a second task
      // view needs no further download.
      load: async () => (await import('./taskRoutes')).AllMyTasksRoute,
    },
    {
      path: ROUTES_PATHS.nextSevenDays,
      subPaths: [ROUTES_PATHS.nextSevenDaysTask, ROUTES_PATHS.nextSevenDaysTaskActivity],
      load: async () => (await import('./taskRoutes')).NextSevenDaysRoute,
    },
    { path: ROUTES_PATHS.list, subPaths: [ROUTES_PATHS.listTask], load: loadTasksRoute },
    { path: ROUTES_PATHS.label, subPaths: [ROUTES_PATHS.labelTask], load: loadTasksRoute },
  ],
  shortcuts: [
    {
      name: 'NEXT_SEVEN_DAYS',
      opensView: true,
      useHandler: useRouterSelectTasksNextSevenDays,
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.NEXT_SEVEN_DAYS' },
    },
    {
      name: 'ALL_TASKS',
      opensView: true,
      useHandler: useRouterSelectAllTasks,
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.ALL_MY_TASKS' },
    },
    { name: 'ADD_TASK', useHandler: useAddTaskHandler },
    {
      name: 'ADD_CATEGORY',
      useHandler: useAddCategoryHandler,
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.ADD_CATEGORY' },
    },
    // The task views and the task pane bind the remaining shortcuts themselves.
    {
      name: 'CLEAR_COMPLITED_TASKS',
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.CLEAR_COMPLITED_TASKS' },
    },
    {
      name: 'TASK_BATCH_EDITING_TOGGLE',
      help: { section: 'basic', text: 'KeyboardShortcutsModal.keys.TASK_BATCH_EDITING_TOGGLE' },
    },
    {
      name: 'REGION_TASK_EDIT_TITLE',
      help: { section: 'task', text: 'KeyboardShortcutsModal.keys.REGION_TASK_EDIT_TITLE' },
    },
    {
      name: 'REGION_TASK_ADD_LABEL',
      help: { section: 'task', text: 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_TAG' },
    },
    {
      name: 'REGION_TASK_CHANGE_CATEGORY',
      help: { section: 'task', text: 'KeyboardShortcutsModal.keys.REGION_TASK_CHANGE_CATEGORY' },
    },
    {
      name: 'REGION_TASK_ADD_REMINDER',
      help: { section: 'task', text: 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_REMINDER' },
    },
    {
      name: 'REGION_TASK_ADD_SUBTASK',
      help: { section: 'task', text: 'KeyboardShortcutsModal.keys.REGION_TASK_ADD_SUBTASK' },
    },
  ],
  DeepLinks: TasksRouteDeepLinks,
  useSidebarRows: useTasksSidebarRows,
};

/** Relative to this location, a task opens in the all-tasks view and without filters. */
const INDEX_LOCATION = { pathname: '/', search: '' };

/**
 * Renders nothing and exists to run hooks: the links are handled only while this component is
 * mounted.
 */
function TasksRouteDeepLinks(): null {
  const selectCategory = useRouterSelectCategory();
  const selectTask = useRouterSelectTask();
  const selectAllTasks = useRouterSelectAllTasks();
  useDeepLink('openlist', (categoryId) => selectCategory(categoryId));
  // The fixed location replaces the current one, so a linked task doesn't open within whatever
  // list or filter happens to be on screen.
  useDeepLink('opentask', (taskId) => selectTask(taskId, false, INDEX_LOCATION));
  // Two action names lead to the same view; both need a handler, because links are matched by
  // name.
  useDeepLink('taskstab', () => selectAllTasks());
  useDeepLink('tasktab', () => selectAllTasks());
  return null;
}

/** Focuses the quick-add field of the current view. If the view has no such field, opens all tasks first. */
function useAddTaskHandler(): () => void {
  // May be absent, hence the optional calls below. In that case the shortcut still opens all
  // tasks, but no field gets the action.
  const deepLinker = useContext(DeepLinkerContext);
  const typeAhead = useContext(TypeAheadContext);
  const selectAllTasks = useRouterSelectAllTasks();
  // The fields of Next 7 days are in its lazily loaded columns. The link stays queued until they mount.
  const isNextSevenDays = useRouteParams().taskGroupsType === TaskGroupsType.NEXT_SEVEN_DAYS;
  // On a list whose field is mounted, a listener exists, so the action is pushed at once and the
  // view stays. On a screen without such a field, all tasks open first and the queued action waits
  // for their field. In Next 7 days without a listener yet, the view also stays, because its own
  // columns will pick up the action.
  return () => {
    if (!deepLinker?.hasListener('addtask')) {
      typeAhead.start();
      if (!isNextSevenDays) selectAllTasks();
    }
    // Pushed in every case and last, after any navigation has been requested.
    deepLinker?.push(new Map([['action', 'addtask']]));
  };
}

/**
 * Doesn't navigate or check for a listener, unlike adding a task; it only pushes the action for a
 * new list.
 */
function useAddCategoryHandler(): () => void {
  const pushDeepLink = usePushDeepLink();
  return () => pushDeepLink(new Map([['action', 'addlist']]));
}
