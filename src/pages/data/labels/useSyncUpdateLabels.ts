import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { type LabelEdit, updateLabels } from './labelUpdates';

function applyEdits(store: SyncStoreSnapshot, labelModelViews: Iterable<LabelEdit>): SyncUpdates | undefined {
  const updates = updateLabels({ labelModelViews, store });
  return updates.label.length > 0 ? updates : undefined;
}

/** Returns a function that saves the label editor's new, changed and deleted labels. */
export function useSyncUpdateLabels(): (labels: Iterable<LabelEdit>) => void {
  return useStoreWriter(applyEdits);
}
