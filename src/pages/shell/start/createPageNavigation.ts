import { createMemoryRouter } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { DeepLinker } from '../../navigation/deepLinks/DeepLinker';
import { RootLayout } from '../root/RootLayout';

/** The page's own addresses, and the links that lead to them from outside. */
export function createPageNavigation({ deepLinks }: Pick<VelmoDesktopBridge, 'deepLinks'>) {
  // The screens' own routes come with the signed-in side.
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
