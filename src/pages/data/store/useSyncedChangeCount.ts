import { useEffect, useState } from 'react';
import type { StoreKind } from '../../../model/store/StoreRecords';
import { useDebounce } from '../../kit/hooks/useDebounce';
import { useSyncContext } from './SyncContext';

/** In milliseconds. Several changes in a row count as one. */
const DELAY = 1000;

/**
 * Returns a number that increases soon after the service has changed records of these kinds, or has confirmed the user's
 * edits of them. What the service lists or computes from them can then be requested again.
 */
export function useSyncedChangeCount(...kinds: readonly StoreKind[]): number {
  const { onAnyUpdate } = useSyncContext();
  const [count, setCount] = useState(0);
  const joined = kinds.join();
  useEffect(
    () =>
      onAnyUpdate(({ changes }) => {
        const changed = (joined.split(',') as StoreKind[]).flatMap((kind) => [...changes[kind].values()]);
        if (changed.some((record) => record?.dirty !== 1)) setCount((last) => last + 1);
      }),
    [onAnyUpdate, joined],
  );
  return useDebounce(count, DELAY);
}
