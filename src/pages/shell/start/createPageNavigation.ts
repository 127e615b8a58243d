import { UNSAFE_createMemoryHistory as createMemoryHistory } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { LeaveGuards } from '../../kit/modals/LeaveGuards';
import { DeepLinker } from '../../navigation/deepLinks/DeepLinker';

/**
 * Creates the router's in-memory history, which asks the user before it leaves a dialog with unsaved input, and the
 * dispatcher for deep links from the main process.
 */
export function createPageNavigation({ deepLinks }: Pick<VelmoDesktopBridge, 'deepLinks'>) {
  // `createMemoryRouter` would add 20 kB for loaders and actions, which no screen uses, to the first screen.
  // Without `v5Compat`, the history doesn't notify its listener of pushes.
  const history = createMemoryHistory({ v5Compat: true });
  const leaveGuards = new LeaveGuards();
  const { push } = history;
  // Only going elsewhere may need the user's consent. Redirects, filters in the URL and a dialog that closes or is done
  // replace the current entry.
  history.push = (to, state) => {
    if (history.encodeLocation(to).pathname === history.location.pathname) push(to, state);
    else leaveGuards.request(() => push(to, state));
  };
  const deepLinker = new DeepLinker({
    getSearch: () => history.location.search,
    replaceSearch: (search) => history.replace({ pathname: history.location.pathname, search }),
  });
  deepLinks.onAction((link) => deepLinker.push(link));
  return { history, leaveGuards, deepLinker };
}
