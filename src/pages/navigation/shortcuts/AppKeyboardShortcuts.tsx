import { useContext, useMemo } from 'react';
import { TaskGroupsType } from '../../data/taskGroups/TaskGroupsType';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { DeepLinkerContext } from '../deepLinks/DeepLinkerContext';
import { usePushDeepLink } from '../deepLinks/usePushDeepLink';
import { useRouterSelectAllTasks, useRouterSelectTasksNextSevenDays } from '../routes/navigationHooks';
import { useRouteParams } from '../routes/useRouteParams';
import { openKeyboardShortcuts } from './openKeyboardShortcuts';
import { useGlobalShortcut } from './useGlobalShortcut';

/** The keys that work on every screen. */
export function AppKeyboardShortcuts() {
  const deepLinker = useContext(DeepLinkerContext);
  const selectAllTasks = useRouterSelectAllTasks();
  const isNextSevenDays = useRouteParams().taskGroupsType === TaskGroupsType.NEXT_SEVEN_DAYS;
  const pushDeepLink = usePushDeepLink();
  const push = (action: string) => pushDeepLink(new Map([['action', action]]));

  const nextSevenDays = useGlobalShortcut('NEXT_SEVEN_DAYS', useRouterSelectTasksNextSevenDays());
  const allTasks = useGlobalShortcut('ALL_TASKS', selectAllTasks);
  const addTask = useGlobalShortcut('ADD_TASK', () => {
    // The field takes the focus as soon as it is there; that of a view in columns comes with their code.
    if (!deepLinker?.hasListener('addtask') && !isNextSevenDays) selectAllTasks();
    push('addtask');
  });
  const addCategory = useGlobalShortcut('ADD_CATEGORY', () => push('addlist'));
  const help = useGlobalShortcut('OPEN_KEYBOARD_SHORTCUTS', () => void openKeyboardShortcuts());
  const shortcuts = useMemo(
    () => [nextSevenDays, allTasks, addTask, addCategory, help],
    [nextSevenDays, allTasks, addTask, addCategory, help],
  );
  return <KeyboardShortcutsGlobal shortcuts={shortcuts} />;
}
