/*
 * Connects batches of item edits to the store: createApplyEdits supplies the item records and the
 * batch, and updateGroceryCards returns the changed ones.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateGroceryCards } from './groceryUpdates';

const applyEdits = createApplyEdits(
  'groceryCard',
  (cards, batch) => updateGroceryCards({ cards, ...batch }).groceryCards,
);

export function useSyncUpdateGroceryCards(): (updates: readonly RecordEdit<'groceryCard'>[]) => void {
  return useStoreWriter(applyEdits);
}
