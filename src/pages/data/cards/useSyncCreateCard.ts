import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreCreator } from '../store/useStoreCreator';
import { fitTitle } from '../updates/fitTitle';
import { createCard, type NewCard } from './cardUpdates';

type Values = Omit<NewCard, 'cards'>;

function create(store: SyncStoreSnapshot, values: Values) {
  const { title: name, note } = fitTitle(values.name, values.note);
  const record = createCard({
    ...values,
    name,
    note,
    cards: getChildren(store.sectionsCardIds, values.sectionId, store.card),
  });
  return [record, { card: [record] }] as const;
}

/** The card is added at the end of its section. The returned function throws if the name is blank. */
export function useSyncCreateCard(): (values: Values) => CardRecord {
  return useStoreCreator(create);
}
