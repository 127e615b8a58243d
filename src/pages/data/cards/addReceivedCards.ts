import { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { RecordData } from '../rest/RecordData';
import type { SyncUpdates } from '../updates/SyncUpdates';

/**
 * Returns the updates that add cards from a response to the store. If a sync has delivered a card before the
 * response arrived, the synced copy is newer and is kept.
 */
export function addReceivedCards(
  store: SyncStoreSnapshot,
  cards: readonly RecordData<'card'>[],
): SyncUpdates | undefined {
  const card = cards
    .filter(({ id }) => !store.card.has(id))
    .map((data) => CardRecord.create({ ...data, pendingInitialSync: true, dirty: 1 }));
  return card.length > 0 ? { card } : undefined;
}
