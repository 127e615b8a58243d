import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type LabelEdit, updateLabels } from '../updates/labelUpdates';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useStoreWriter } from './useStoreWriter';

function applyEdits(store: SyncStoreSnapshot, labelModelViews: Iterable<LabelEdit>): SyncUpdates | undefined {
  const updates = updateLabels({ labelModelViews, store });
  return updates.label.length > 0 ? updates : undefined;
}

/** Gives a function that saves labels as an editor leaves them: new, changed or deleted. */
export function useSyncUpdateLabels(): (labels: Iterable<LabelEdit>) => void {
  return useStoreWriter(applyEdits);
}
