import { useEffect, useRef } from 'react';
import { useStableCallback } from './useStableCallback';

/**
 * Returns a function that calls the latest callback, or does nothing once the component has unmounted. Use it
 * for what follows a request, such as closing the dialog: the user may have closed it and opened another one.
 */
export function useWhileMounted<Values extends unknown[]>(
  callback: (...values: Values) => void,
): (...values: Values) => void {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return useStableCallback((...values: Values) => {
    if (isMounted.current) callback(...values);
  });
}
