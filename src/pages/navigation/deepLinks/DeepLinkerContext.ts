import { createContext, useContext, useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import type { DeepLinker } from './DeepLinker';
import type { DeepLinkAction, DeepLinkValue } from './deepLinkActions';

/** Without one, as in tests of single screens, links lead nowhere. */
export const DeepLinkerContext = createContext<DeepLinker | null>(null);

/** Opens links of one action for as long as the component is there. */
export function useDeepLink<Action extends DeepLinkAction>(
  action: Action,
  listener: (value: DeepLinkValue<Action>) => void,
): void {
  const deepLinker = useContext(DeepLinkerContext);
  const latest = useLatest(listener);
  useEffect(() => deepLinker?.on(action, (value) => latest.current(value)), [deepLinker, action, latest]);
}
