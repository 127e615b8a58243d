import { useContext, useEffect, useState } from 'react';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { isReachable } from '../utils/isReachable';
import { ServiceOriginsContext } from './ServiceOriginsContext';

const INTERVAL = 1000;

/**
 * While `isOnline` is false, pings the service every second and returns whether it responds, or undefined before
 * the first ping has ended. Components should use `useOnline` instead.
 */
export function usePing(isOnline: boolean): boolean | undefined {
  const { api } = useContext(ServiceOriginsContext);
  const [isResponding, setIsResponding] = useState<boolean | undefined>(isOnline || undefined);

  useEffect(() => {
    if (isOnline) return;
    const controller = new AbortController();
    const { signal } = controller;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const probe = async () => {
      const hasResponded = await isReachable(api + SERVICE_PATHS.ping, signal);
      if (signal.aborted) return;
      setIsResponding(hasResponded);
      timer = setTimeout(probe, INTERVAL);
    };
    probe();
    return () => {
      controller.abort();
      clearTimeout(timer);
    };
  }, [isOnline, api]);

  return isResponding;
}
