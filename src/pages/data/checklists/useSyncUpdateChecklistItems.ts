/*
 * Gives components a function that applies a batch of edits to the stored checklist items.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCardChecklistItems } from './checklistUpdates';

/**
 * Built once at module level, so useStoreWriter gets the same function on each render.
 */
const applyEdits = createApplyEdits(
  'checklistItem',
  (checklistItems, batch) => updateCardChecklistItems({ checklistItems, ...batch }).checklistItems,
);

export function useSyncUpdateChecklistItems(): (updates: readonly RecordEdit<'checklistItem'>[]) => void {
  return useStoreWriter(applyEdits);
}
