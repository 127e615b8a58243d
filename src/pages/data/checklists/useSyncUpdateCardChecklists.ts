/*
 * Gives components a function that applies a batch of edits to the stored checklists.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCardChecklists } from './checklistUpdates';

/**
 * Built once at module level, so useStoreWriter gets the same function on each render.
 */
const applyEdits = createApplyEdits(
  'cardChecklist',
  (cardChecklists, batch) => updateCardChecklists({ cardChecklists, ...batch }).cardChecklists,
);

export function useSyncUpdateCardChecklists(): (updates: readonly RecordEdit<'cardChecklist'>[]) => void {
  return useStoreWriter(applyEdits);
}
