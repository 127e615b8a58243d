/*
 * Builds the table that decides which screen an address shows. The root address goes through
 * `DefaultRoute`, and an unknown one is sent to the root and so ends there too. An open task is a
 * child route without an element, so the list around it remains the matched screen.
 */
import { Navigate, type RouteObject } from 'react-router';
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import { AllTasksRoute } from '../../screens/tasks/AllTasksRoute';
import { NextSevenDaysRoute } from '../../screens/tasks/NextSevenDaysRoute';
import { TaskListRoute } from '../../screens/tasks/TaskListRoute';
import { DefaultRoute } from './DefaultRoute';

/** What a screen opens beside itself has an address, but no screen of its own. */
const TASK: RouteObject = { path: 'tasks/:taskId', element: null };
/**
 * Only the all-tasks and next-seven-days routes take this child; the list and label routes take
 * `TASK` alone.
 */
const TASK_ACTIVITY: RouteObject = { path: 'tasks/:taskId/activity', element: null };

/** The screens and their addresses. */
export function createRoutes(): RouteObject[] {
  return [
    { index: true, element: <DefaultRoute /> },
    { path: ROUTES_PATHS.allTasks, element: <AllTasksRoute />, children: [TASK, TASK_ACTIVITY] },
    { path: ROUTES_PATHS.nextSevenDays, element: <NextSevenDaysRoute />, children: [TASK, TASK_ACTIVITY] },
    { path: ROUTES_PATHS.list, element: <TaskListRoute />, children: [TASK] },
    { path: ROUTES_PATHS.label, element: <TaskListRoute />, children: [TASK] },
    { path: '*', element: <Navigate to="/" /> },
  ];
}
