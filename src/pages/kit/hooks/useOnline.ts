import { useSyncExternalStore } from 'react';
import { usePing } from './usePing';

function subscribe(onChange: () => void): () => void {
  window.addEventListener('online', onChange);
  window.addEventListener('offline', onChange);
  return () => {
    window.removeEventListener('online', onChange);
    window.removeEventListener('offline', onChange);
  };
}

/** Browsers call a machine offline that reaches the service through a VPN: only no answer counts then. */
export function useOnline(): boolean {
  const isOnline = useSyncExternalStore(subscribe, () => navigator.onLine);
  const isAnswering = usePing(isOnline);
  return isOnline || isAnswering;
}
