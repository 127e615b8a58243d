/*
 * Gives components a function that applies a batch of workspace edits to the store, with
 * `updateWorkspaces` computing the new records for `createApplyEdits`.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateWorkspaces } from './workspaceUpdates';

const applyEdits = createApplyEdits(
  'space',
  (spaces, batch) => updateWorkspaces({ spaces, ...batch }).spaces,
);

export function useSyncUpdateSpaces(): (updates: readonly RecordEdit<'space'>[]) => void {
  return useStoreWriter(applyEdits);
}
