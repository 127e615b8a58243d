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

/**
 * Whether the app is online. The browser can report offline although the service is reachable through a VPN,
 * so the result is false only if pinging the service fails too.
 */
export function useOnline(): boolean {
  const isOnline = useSyncExternalStore(subscribe, () => navigator.onLine);
  const isServiceReachable = usePing(isOnline);
  return isOnline || isServiceReachable === true;
}
