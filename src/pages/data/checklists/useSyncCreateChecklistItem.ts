import type { CardChecklistItemRecord } from '../../../model/records/CardChecklistItemRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { createChecklistItem } from './checklistUpdates';

type Values = Omit<Parameters<typeof createChecklistItem>[0], 'checklistItems'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const checklistItems = getChildren(store.cardsChecklistItemIds, values.checklistId, store.checklistItem);
  const record = createChecklistItem({ ...values, checklistItems });
  return [record, { checklistItem: [record] }] as const;
}

/** The item is added at the end of its checklist. The returned function throws if the name is invalid. */
export function useSyncCreateChecklistItem(): (values: Values) => CardChecklistItemRecord {
  return useStoreCreator(create);
}
