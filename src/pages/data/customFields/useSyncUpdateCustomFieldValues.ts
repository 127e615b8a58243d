/*
 * Gives components a function that applies a batch of edits to the stored custom field values.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCustomFieldValues } from './customFieldValueUpdates';

/**
 * Built once at module level, so useStoreWriter gets the same function on each render.
 */
const applyEdits = createApplyEdits(
  'customFieldValue',
  (customFieldValues, batch) => updateCustomFieldValues({ customFieldValues, ...batch }).customFieldValues,
);

export function useSyncUpdateCustomFieldValues(): (
  updates: readonly RecordEdit<'customFieldValue'>[],
) => void {
  return useStoreWriter(applyEdits);
}
