/*
 * Stores a changed column order in the metadata of a custom view.
 */
import { reorderStoredIds } from '../../../data/customViews/arrangeGroups';
import { getCustomViewMetadata } from '../../../data/customViews/CustomViewMetadata';
import { useSyncUpdateCustomViews } from '../../../data/customViews/useSyncUpdateCustomViews';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/** Returns a function that stores the new order of the shown columns, given their IDs. */
export function useStoreColumnOrder(viewId: string): (ids: readonly string[]) => void {
  const { read } = useSyncContext();
  const { updateCustomViews } = useSyncUpdateCustomViews();
  return useStableCallback((shownIds) => {
    // Read when the order changes, not while rendering, so the fields copied below are the store's
    // current ones. Without metadata nothing is stored.
    const metadata = getCustomViewMetadata(read().userCustomView.get(viewId));
    if (!metadata) return;
    const sectionsIds = reorderStoredIds(metadata.sectionsIds ?? [], shownIds);
    // The value replaces the whole metadata, so the other fields have to be copied along.
    updateCustomViews([{ id: viewId, key: 'metadata', value: { ...metadata, sectionsIds } }]);
  });
}
