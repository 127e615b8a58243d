/*
 * Picks the component that displays a custom view by the type in its metadata, after looking the
 * view up by the ID in the route.
 */
import { Navigate, useLocation } from 'react-router';
import { CustomViewType } from '../../../model/enums/CustomViewType';
import { getCustomViewMetadata } from '../../data/customViews/CustomViewMetadata';
import { useSyncQueryActiveCustomViewById } from '../../data/customViews/useSyncQueryActiveCustomViewById';
import { getNotFoundListUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { TasksRouteCustomView } from './columns/TasksRouteCustomView';
import { TasksRouteCustomViewCompleted } from './completed/TasksRouteCustomViewCompleted';
import { TimeTrackerInner } from './timeTracker/TimeTrackerInner';

/**
 * Types without an entry here are shown as columns, as is a view whose metadata or type is
 * missing.
 */
const REPORTS: Partial<Record<string, typeof TasksRouteCustomView>> = {
  [CustomViewType.COMPLETED_TASKS]: TasksRouteCustomViewCompleted,
  [CustomViewType.TIME_TRACKING]: TimeTrackerInner,
};

/** Shows the custom view in the URL. Leaves it as soon as it is deleted or the user leaves its workspace. */
export function CustomViewRoute() {
  const { search } = useLocation();
  const customView = useSyncQueryActiveCustomViewById(useRouteParams().selectedCustomViewId);
  // Replacing the history entry keeps the Back button from returning to a view that is gone.
  if (!customView) return <Navigate replace to={getNotFoundListUrl(search)} />;
  const View = REPORTS[getCustomViewMetadata(customView)?.type ?? ''] ?? TasksRouteCustomView;
  // The key remounts the component when another view is opened, so no local state carries over.
  return <View key={customView.id} customView={customView} />;
}
