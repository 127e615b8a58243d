/*
 * Connects batches of board edits to the store: createApplyEdits supplies the board records and
 * the batch, and updateGroceryBoards turns them into the changed records.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateGroceryBoards } from './groceryUpdates';

const applyEdits = createApplyEdits(
  'groceryBoard',
  (groceryBoard, batch) => updateGroceryBoards({ groceryBoard, ...batch }).groceryBoards,
);

export function useSyncUpdateGroceryBoards(): (updates: readonly RecordEdit<'groceryBoard'>[]) => void {
  return useStoreWriter(applyEdits);
}
