import { createContext, useContext } from 'react';
import type { StartObjects } from './createInitialPropsPromiseForRenderer';

export const StartObjectsContext = createContext<StartObjects | null>(null);

/** What the page is built on; for the shell alone: screens have a provider for each part. */
export function useStartObjects(): StartObjects {
  const startObjects = useContext(StartObjectsContext);
  if (!startObjects)
    throw new Error('useStartObjects(): there is no StartObjectsContext above this component');
  return startObjects;
}
