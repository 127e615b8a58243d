import { createContext, useContext } from 'react';
import type { StartObjects } from './createInitialPropsPromiseForRenderer';

export const StartObjectsContext = createContext<StartObjects | null>(null);

/** Only for the shell. Screens reach each of these objects through its own provider. */
export function useStartObjects(): StartObjects {
  const startObjects = useContext(StartObjectsContext);
  if (!startObjects) throw new Error('useStartObjects(): must be called inside a StartObjectsContext');
  return startObjects;
}
