/*
 * Provides the callback with which components edit existing tags in the store.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateTags } from './tagUpdates';

/**
 * Created once for the module, because `useStoreWriter` needs a function with a stable identity.
 */
const applyEdits = createApplyEdits('tag', (tags, batch) => updateTags({ tags, ...batch }).tags);

export function useSyncUpdateTags(): (updates: readonly RecordEdit<'tag'>[]) => void {
  return useStoreWriter(applyEdits);
}
