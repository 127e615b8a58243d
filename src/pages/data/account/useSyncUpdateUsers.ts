/*
 * Applies edits of `user` records to the store. `applyEdits` is created once, outside the hook, so
 * each render passes the same function.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateUsers } from './userUpdates';

const applyEdits = createApplyEdits('user', (users, batch) => updateUsers({ users, ...batch }).users);

export function useSyncUpdateUsers(): (updates: readonly RecordEdit<'user'>[]) => void {
  return useStoreWriter(applyEdits);
}
