import { useSyncUpdateCustomViews } from '../../../data/customViews/useSyncUpdateCustomViews';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/** Returns a function that stores the IDs of the view's columns in their new order. */
export function useStoreColumnOrder(viewId: string): (ids: readonly string[]) => void {
  const { read } = useSyncContext();
  const updateViews = useSyncUpdateCustomViews();
  return useStableCallback((sectionsIds) => {
    const metadata = read().userCustomView.get(viewId)?.metadata;
    if (metadata) updateViews([{ id: viewId, key: 'metadata', value: { ...metadata, sectionsIds } }]);
  });
}
