/*
 * Applies a batch of card edits: updateCards computes the changed cards from the snapshot, and the
 * store writer takes them from there.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCards } from './cardUpdates';

const applyEdits = createApplyEdits('card', (cards, batch) => updateCards({ cards, ...batch }).cards);

export function useSyncUpdateCards(): (updates: readonly RecordEdit<'card'>[]) => void {
  return useStoreWriter(applyEdits);
}
