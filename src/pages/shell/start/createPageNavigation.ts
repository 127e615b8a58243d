import { UNSAFE_createMemoryHistory as createMemoryHistory } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { DeepLinker } from '../../navigation/deepLinks/DeepLinker';

/** Creates the router's in-memory history and the dispatcher for deep links from the main process. */
export function createPageNavigation({ deepLinks }: Pick<VelmoDesktopBridge, 'deepLinks'>) {
  // `createMemoryRouter` would add 20 kB for loaders and actions, which no screen uses, to the first screen.
  // Without `v5Compat`, the history doesn't notify its listener of pushes.
  const history = createMemoryHistory({ v5Compat: true });
  const deepLinker = new DeepLinker({
    getSearch: () => history.location.search,
    replaceSearch: (search) => history.replace({ pathname: history.location.pathname, search }),
  });
  deepLinks.onAction((link) => deepLinker.push(link));
  return { history, deepLinker };
}
