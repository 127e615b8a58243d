import { useEffect, useState } from 'react';
import { useDebounce } from '../../kit/hooks/useDebounce';
import { useSyncContext } from '../store/SyncContext';

/** In milliseconds. Several changes in a row count as one. */
const DELAY = 1000;

/**
 * Returns a number that increases soon after the service has changed tasks or cards, or has confirmed the user's edits of
 * them. What the service computes from them can then be requested again.
 */
export function useSyncedChangeCount(): number {
  const { onAnyUpdate } = useSyncContext();
  const [count, setCount] = useState(0);
  useEffect(
    () =>
      onAnyUpdate(({ changes: { task, card } }) => {
        const hasSynced = [...task.values(), ...card.values()].some((record) => record?.dirty !== 1);
        if (hasSynced) setCount((last) => last + 1);
      }),
    [onAnyUpdate],
  );
  return useDebounce(count, DELAY);
}
