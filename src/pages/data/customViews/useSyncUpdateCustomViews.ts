import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCustomViews } from './customViewUpdates';

const applyEdits = createApplyEdits(
  'userCustomView',
  (userCustomViews, batch) => updateCustomViews({ userCustomViews, ...batch }).userCustomViews,
);

export function useSyncUpdateCustomViews(): (updates: readonly RecordEdit<'userCustomView'>[]) => void {
  return useStoreWriter(applyEdits);
}
