import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCustomFieldValues } from './customFieldValueUpdates';

function applyEdits(
  { customFieldValue, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'customFieldValue'>[],
): SyncUpdates | undefined {
  const { customFieldValues } = updateCustomFieldValues({
    customFieldValues: customFieldValue,
    updates,
    clientSyncCounter,
  });
  return customFieldValues.size > 0 ? { customFieldValue: [...customFieldValues.values()] } : undefined;
}

export function useSyncUpdateCustomFieldValues(): (
  updates: readonly RecordEdit<'customFieldValue'>[],
) => void {
  return useStoreWriter(applyEdits);
}
