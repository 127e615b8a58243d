/*
 * Offers two ways to change the user's custom views, a batch of edits and the removal of a single
 * view, both through the same store writer.
 */
import { CustomViewStatus } from '../../../model/enums/CustomViewStatus';
import { useStoreWriter } from '../store/useStoreWriter';
import { createApplyEdits } from '../updates/createApplyEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateCustomViews } from './customViewUpdates';

const applyEdits = createApplyEdits(
  'userCustomView',
  (userCustomViews, batch) => updateCustomViews({ userCustomViews, ...batch }).userCustomViews,
);

export function useSyncUpdateCustomViews() {
  const write: (updates: readonly RecordEdit<'userCustomView'>[]) => void = useStoreWriter(applyEdits);
  return {
    updateCustomViews: write,
    // Removal is an ordinary edit of the status, after which `useSyncQueryActiveCustomViewById` no
    // longer returns the view.
    removeCustomView: (id: string) => write([{ id, key: 'status', value: CustomViewStatus.DELETED }]),
  };
}
