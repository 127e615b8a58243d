import type { CardChecklistRecord } from '../../../model/records/CardChecklistRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { createCardChecklist } from './checklistUpdates';

type Values = Pick<CardChecklistRecord, 'cardId' | 'name'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const cardChecklists = getChildren(store.cardsChecklistIds, values.cardId, store.cardChecklist);
  const record = createCardChecklist({ ...values, cardChecklists });
  return [record, { cardChecklist: [record] }] as const;
}

/** The checklist is added at the end of the card. The returned function throws if the name is invalid. */
export function useSyncCreateCardChecklist(): (values: Values) => CardChecklistRecord {
  return useStoreCreator(create);
}
