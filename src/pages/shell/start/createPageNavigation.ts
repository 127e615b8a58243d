import { createMemoryRouter } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { DeepLinker } from '../../navigation/deepLinks/DeepLinker';
import { RootLayout } from '../root/RootLayout';

/** Creates the in-memory router and the dispatcher for deep links from the main process. */
export function createPageNavigation({ deepLinks }: Pick<VelmoDesktopBridge, 'deepLinks'>) {
  // The screens' routes are nested in `AppRoutes`, which loads only for a signed-in user.
  const router = createMemoryRouter([{ path: '*', Component: RootLayout }]);
  const deepLinker = new DeepLinker({
    getSearch: () => router.state.location.search,
    replaceSearch(search) {
      const { pathname } = router.state.location;
      void router.navigate({ pathname, search }, { replace: true });
    },
  });
  deepLinks.onAction((link) => deepLinker.push(link));
  return { router, deepLinker };
}
