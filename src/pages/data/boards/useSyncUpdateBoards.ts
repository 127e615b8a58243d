/*
 * Applies edits to the boards in the store. `applyEdits` is created once for the module, so every
 * render passes the same function to the writer.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateBoards } from './boardUpdates';

const applyEdits = createApplyEdits('board', (boards, batch) => updateBoards({ boards, ...batch }).boards);

export function useSyncUpdateBoards(): (updates: readonly RecordEdit<'board'>[]) => void {
  return useStoreWriter(applyEdits);
}
