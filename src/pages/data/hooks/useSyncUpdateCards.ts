import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateCards } from '../updates/cardUpdates';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useStoreWriter } from './useStoreWriter';

function applyEdits(
  { card, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'card'>[],
): SyncUpdates | undefined {
  const { cards } = updateCards({ cards: card, updates, clientSyncCounter });
  return cards.size > 0 ? { card: [...cards.values()] } : undefined;
}

/** Gives a function that changes fields of cards. */
export function useSyncUpdateCards(): (updates: readonly RecordEdit<'card'>[]) => void {
  return useStoreWriter(applyEdits);
}
