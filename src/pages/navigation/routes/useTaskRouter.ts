import { useMemo } from 'react';
import {
  useRouterDeselectMydayTaskActivity,
  useRouterDeselectTask,
  useRouterDeselectTaskActivity,
  useRouterSelectMydayTaskActivity,
  useRouterSelectTask,
  useRouterSelectTaskActivity,
} from './navigationHooks';
import { useRouteParams } from './useRouteParams';

/** What the address says about the tasks on the screen, and the ways to open and close one of them. */
export function useTaskRouter() {
  const params = useRouteParams();
  const selectTask = useRouterSelectTask();
  const deselectTask = useRouterDeselectTask();
  const selectTaskActivity = useRouterSelectTaskActivity();
  const deselectTaskActivity = useRouterDeselectTaskActivity();
  const selectMydayTaskActivity = useRouterSelectMydayTaskActivity();
  const deselectMydayTaskActivity = useRouterDeselectMydayTaskActivity();
  return useMemo(
    () => ({
      ...params,
      selectTask,
      deselectTask,
      selectTaskActivity,
      deselectTaskActivity,
      selectMydayTaskActivity,
      deselectMydayTaskActivity,
    }),
    [
      params,
      selectTask,
      deselectTask,
      selectTaskActivity,
      deselectTaskActivity,
      selectMydayTaskActivity,
      deselectMydayTaskActivity,
    ],
  );
}
