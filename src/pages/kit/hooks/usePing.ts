import { useContext, useEffect, useState } from 'react';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { ServiceOriginsContext } from './ServiceOriginsContext';

const INTERVAL = 1000;

async function isReachable(url: string, signal: AbortSignal): Promise<boolean> {
  try {
    await fetch(url, { credentials: 'omit', cache: 'no-store', signal });
    // An error of the service is an answer too.
    return true;
  } catch {
    return false;
  }
}

/** While the browser believes to be offline it tells whether the service answers all the same. */
export function usePing(isOnline: boolean): boolean {
  const { api } = useContext(ServiceOriginsContext);
  const [isAnswering, setIsAnswering] = useState(isOnline);

  useEffect(() => {
    if (isOnline) return;
    const controller = new AbortController();
    const { signal } = controller;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const probe = async () => {
      const isAnswered = await isReachable(api + SERVICE_PATHS.ping, signal);
      if (signal.aborted) return;
      setIsAnswering(isAnswered);
      timer = setTimeout(probe, INTERVAL);
    };
    probe();
    return () => {
      controller.abort();
      clearTimeout(timer);
    };
  }, [isOnline, api]);

  return isAnswering;
}
