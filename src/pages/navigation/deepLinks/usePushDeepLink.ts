import { useCallback, useContext } from 'react';
import { DeepLinkerContext } from './DeepLinkerContext';
import type { DeepLinkParameters } from './deepLinkActions';

export function usePushDeepLink(): (link: DeepLinkParameters) => void {
  const deepLinker = useContext(DeepLinkerContext);
  return useCallback((link) => deepLinker?.push(link), [deepLinker]);
}
