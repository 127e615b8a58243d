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

/** Returns the route parameters together with functions that open and close a task or its activity. */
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
