import { createContext, useContext, useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import type { DeepLinker } from './DeepLinker';
import type { DeepLinkAction, DeepLinkValue } from './deepLinkActions';

/** Without a provider, as in tests of a single screen, deep links are ignored. */
export const DeepLinkerContext = createContext<DeepLinker | null>(null);

/** Calls `listener` for each deep link with this action while the component is mounted. */
export function useDeepLink<Action extends DeepLinkAction>(
  action: Action,
  listener: (value: DeepLinkValue<Action>) => void,
): void {
  const deepLinker = useContext(DeepLinkerContext);
  const latest = useLatest(listener);
  useEffect(() => deepLinker?.on(action, (value) => latest.current(value)), [deepLinker, action, latest]);
}
