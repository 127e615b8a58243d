/*
 * Connects the edit logic of `updateMyDayEntries` to the store writer. The hook hands `applyEdits`
 * to `useStoreWriter`, and `applyEdits` turns a snapshot and a list of edits into the updates to
 * store.
 */
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateMyDayEntries } from './updateMyDayEntries';

/**
 * It stays outside the hook so that `useStoreWriter` receives the same function on each render.
 */
function applyEdits(
  store: SyncStoreSnapshot,
  updates: readonly RecordEdit<'myDayEntry'>[],
): SyncUpdates | undefined {
  return updateMyDayEntries({ updates, store }).toUpdates();
}

/** Checking or unchecking an entry also updates its task. */
export function useSyncUpdateMyDayEntries(): (updates: readonly RecordEdit<'myDayEntry'>[]) => void {
  return useStoreWriter(applyEdits);
}
