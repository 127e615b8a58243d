import { useSyncExternalStore } from 'react';

function subscribe(onChange: () => void): () => void {
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}

/** Whether the window can be seen at all. */
export function useDocumentVisibility(): boolean {
  return useSyncExternalStore(subscribe, () => document.visibilityState !== 'hidden');
}
