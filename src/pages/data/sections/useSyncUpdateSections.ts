/*
 * Provides a hook whose returned function applies a batch of section edits to the store.
 */
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateSections } from './sectionUpdates';

/**
 * Created at module level, so every render hands the same function to `useStoreWriter`.
 */
const applyEdits = createApplyEdits(
  'section',
  (sections, batch) => updateSections({ sections, ...batch }).sections,
);

export function useSyncUpdateSections(): (updates: readonly RecordEdit<'section'>[]) => void {
  return useStoreWriter(applyEdits);
}
