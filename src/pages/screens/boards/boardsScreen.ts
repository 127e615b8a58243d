/*
 * Defines a screen with one route for a board and everything that opens within it. The subpaths
 * belong to the same route, and the code of the page is imported only when load is called.
 */
import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { BoardDeepLinks } from './BoardDeepLinks';

export const boardsScreen: ScreenDefinition = {
  name: 'boards',
  routes: [
    {
      path: ROUTES_PATHS.board,
      subPaths: [
        ROUTES_PATHS.boardMembers,
        ROUTES_PATHS.boardAutomations,
        ROUTES_PATHS.boardActivity,
        ROUTES_PATHS.boardActivityId,
        ROUTES_PATHS.boardActivityTask,
        ROUTES_PATHS.boardActivityTaskActivity,
        ROUTES_PATHS.sections,
        ROUTES_PATHS.boardTags,
        ROUTES_PATHS.archive,
        ROUTES_PATHS.boardTask,
        ROUTES_PATHS.boardTaskActivity,
        ROUTES_PATHS.boardTaskActivityId,
      ],
      // Both imports start together, so the route waits only for the slower one. If either fails,
      // load rejects.
      load: async () => {
        // The default view loads with the page, so that a board doesn't appear empty first.
        const [{ BoardRoute }] = await Promise.all([
          import('./BoardRoute'),
          import('./boardViews').then(({ KANBAN_VIEW }) => KANBAN_VIEW.module.load()),
        ]);
        return BoardRoute;
      },
    },
  ],
  DeepLinks: BoardDeepLinks,
};
