import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void): () => void {
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}

/** Returns false while the window is hidden, for example when it is minimised. */
export function useDocumentVisibility(): boolean {
  return useSyncExternalStore(subscribe, () => document.visibilityState !== 'hidden');
}
