import { isEqual } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT } from '../../kit/fields/useDeferUpdate';
import { usePendingWrite } from '../../kit/hooks/usePendingWrite';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { useSyncContext } from '../store/SyncContext';
import { useUnsaved } from './useUnsaved';

interface KeptStateOptions<Value> {
  /** Whether there is something to keep. By default, everything but the initial value is kept. */
  isChanged?: (value: Value) => boolean;
  /** The board that the dialog belongs to. If it is archived meanwhile, the value is there when it has been restored. */
  boardId?: string | undefined;
}

/**
 * Like `useState`, for what the user enters in a dialog before they save it. If Velmo quits meanwhile, it is still there
 * when the dialog opens again. `key` must not change, and the value must survive JSON.
 */
export function useKeptState<Value>(
  key: string | undefined,
  initialValue: Value | (() => Value),
  { isChanged, boardId }: KeptStateOptions<Value> = {},
) {
  const { read } = useSyncContext();
  const [firstKey] = useState(key);
  const [unsaved, keep] = useUnsaved<Value>(firstKey);
  const [initial] = useState(initialValue);
  const [value, setValue] = useState(unsaved ?? initial);
  const pending = usePendingWrite();
  const store = useStableCallback(() => {
    const shouldKeep = isChanged ? isChanged(value) : !isEqual(value, initial);
    keep(shouldKeep ? value : null);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new value is stored
  useEffect(() => {
    pending.schedule(store, DEFER_COMMIT_DEBOUNCE, DEFER_COMMIT_MAX_WAIT);
  }, [value, pending, store]);
  // After `pending` has written the last value.
  useUnmount(() => {
    const wasClosedByUser = boardId === undefined || read().board.has(boardId);
    if (wasClosedByUser) keep(null);
  });
  return [value, setValue] as const;
}
