import { lazy } from 'react';
import { Navigate, type RouteObject, useLocation } from 'react-router';
import { useIsDeepLink } from '../deepLinks/useIsDeepLink';
import { ROUTES_PATHS } from '../routes/ROUTES_PATHS';
import { getAllTasksUrl } from '../routes/urls';
import { RootLayout } from './RootLayout';

const AllTasksRoute = lazy(async () => ({
  default: (await import('../../tasks/AllTasksRoute')).AllTasksRoute,
}));
const TaskListRoute = lazy(async () => ({
  default: (await import('../../tasks/TaskListRoute')).TaskListRoute,
}));

/** Goes to the view that the application starts with. */
function DefaultRoute() {
  const { search } = useLocation();
  // The link leads somewhere itself.
  if (useIsDeepLink()) return null;
  return <Navigate replace to={getAllTasksUrl(search)} />;
}

/** The screens and their addresses; what a screen opens beside itself has no screen of its own. */
export function createRoutes(): RouteObject[] {
  return [
    {
      path: '/',
      element: <RootLayout />,
      children: [
        { index: true, element: <DefaultRoute /> },
        {
          path: ROUTES_PATHS.allTasks,
          element: <AllTasksRoute />,
          children: [{ path: 'tasks/:taskId' }, { path: 'tasks/:taskId/activity' }],
        },
        { path: ROUTES_PATHS.list, element: <TaskListRoute />, children: [{ path: 'tasks/:taskId' }] },
        { path: ROUTES_PATHS.label, element: <TaskListRoute />, children: [{ path: 'tasks/:taskId' }] },
      ],
    },
    { path: '*', element: <Navigate to="/" /> },
  ];
}
