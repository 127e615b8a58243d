import { useEffect } from 'react';
import { matchRoutes, useRoutes } from 'react-router';
import { captureException } from '../../../model/utils/captureException';
import { cardPaneModule } from '../../widgets/cardPane/OpenedCardModal';
import { SCREENS } from '../app/SCREENS';
import { listCreationModule } from '../sidebar/AppSidebarCategories';
import { createRoutes } from './createRoutes';

const ROUTES = createRoutes(SCREENS);

/** Renders the active route. As a separate component, it spares the frame a re-render on each navigation. */
export function AppRoutes() {
  useEffect(preloadScreensWhenIdle, []);
  return useRoutes(ROUTES);
}

/** Loads the code of the screen that renders `path`. */
export async function preloadRoute(path: string): Promise<void> {
  await matchRoutes(ROUTES, path)?.[0]?.route.module?.load();
}

/**
 * Loads the dialog for new lists, the card pane and the remaining screens in idle time, starting at the user's first
 * input: until then none of them is needed, and loading one would slow down start-up. Returns a cleanup function.
 */
function preloadScreensWhenIdle(): () => void {
  const controller = new AbortController();
  const { signal } = controller;
  const preload = () => {
    controller.abort();
    const modules = [listCreationModule, cardPaneModule, ...ROUTES.flatMap(({ module }) => module ?? [])];
    for (const module of new Set(modules)) {
      requestIdleCallback(() => module.load().catch(captureException));
    }
  };
  for (const type of ['pointermove', 'keydown']) addEventListener(type, preload, { signal });
  return () => controller.abort();
}
