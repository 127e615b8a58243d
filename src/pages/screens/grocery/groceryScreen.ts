import { ROUTES_PATHS } from '../../navigation/routes/ROUTES_PATHS';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';

export const groceryScreen: ScreenDefinition = {
  name: 'grocery',
  routes: [
    {
      path: ROUTES_PATHS.groceryBoard,
      load: async () => (await import('./GroceryBoardRoute')).GroceryBoardRoute,
    },
  ],
};
