import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateSections } from './sectionUpdates';

function applyEdits(
  { section, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'section'>[],
): SyncUpdates | undefined {
  const { sections } = updateSections({ sections: section, updates, clientSyncCounter });
  return sections.size > 0 ? { section: [...sections.values()] } : undefined;
}

export function useSyncUpdateSections(): (updates: readonly RecordEdit<'section'>[]) => void {
  return useStoreWriter(applyEdits);
}
