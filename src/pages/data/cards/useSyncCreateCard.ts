import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { createCard, type NewCard } from './cardUpdates';

type Values = Omit<NewCard, 'cards'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const record = createCard({
    ...values,
    cards: getChildren(store.sectionsCardIds, values.sectionId, store.card),
  });
  return [record, { card: [record] }] as const;
}

/** The card is added at the end of its section. The returned function throws if the name is invalid. */
export function useSyncCreateCard(): (values: Values) => CardRecord {
  return useStoreCreator(create);
}
