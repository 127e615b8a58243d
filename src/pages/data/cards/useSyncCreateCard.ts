import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { getLastPositionIfUnknown } from '../updates/getLastPosition';
import { createCard, type NewCard } from './cardUpdates';

type Values = Omit<NewCard, 'cards' | 'position'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const cards = getChildren(store.sectionsCardIds, values.sectionId, store.card);
  const position = getLastPositionIfUnknown(store.section.has(values.sectionId), cards);
  const record = createCard({ ...values, cards, position });
  return [record, { card: [record] }] as const;
}

/** The card is added at the end of its section. The returned function throws if the name is invalid. */
export function useSyncCreateCard(): (values: Values) => CardRecord {
  return useStoreCreator(create);
}
