/*
 * Builds the route table from the screen definitions: the index redirect, the screens' own routes
 * and a catch-all that leads back to the index.
 */
import { Navigate, type RouteObject } from 'react-router';
import { LazyModule } from '../../kit/hooks/LazyModule';
import type { ScreenDefinition } from '../../navigation/ScreenDefinition';
import { DefaultRoute } from './DefaultRoute';
import { LazyRoute, type ScreenModule } from './LazyRoute';

export type AppRoute = RouteObject & { module?: ScreenModule };

export function createRoutes(screens: readonly ScreenDefinition[]): AppRoute[] {
  return [
    { index: true, element: <DefaultRoute /> },
    ...screens.flatMap(createScreenRoutes),
    { path: '*', element: <Navigate to="/" /> },
  ];
}

/**
 * Routes of one screen share a module, so they load together. With two routes, index 0 and 1 pick
 * their components from the array, which `Promise.all` keeps in the order of `routes`.
 */
function createScreenRoutes({ routes = [], isOnFirstScreen = false }: ScreenDefinition): AppRoute[] {
  const module: ScreenModule = new LazyModule(() => Promise.all(routes.map(({ load }) => load())), {
    isOnFirstScreen,
  });
  return routes.map(({ path, subPaths = [] }, index) => ({
    path,
    module,
    element: <LazyRoute module={module} index={index} />,
    children: subPaths.map((subPath) => ({ path: subPath, element: null })),
  }));
}
