import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';

/** Views across the boards of a workspace. Their rows are in the sidebar's `AppSidebarCustomViews`. */
export const customViewsScreen: ScreenDefinition = {
  name: 'customViews',
  routes: [
    {
      path: ROUTES_PATHS.customView,
      subPaths: [
        ROUTES_PATHS.customViewTask,
        ROUTES_PATHS.customViewTaskActivity,
        ROUTES_PATHS.customViewTaskActivityId,
      ],
      load: async () => (await import('./CustomViewRoute')).CustomViewRoute,
    },
  ],
};
