import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCards } from './cardUpdates';

function applyEdits(
  { card, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'card'>[],
): SyncUpdates | undefined {
  const { cards } = updateCards({ cards: card, updates, clientSyncCounter });
  return cards.size > 0 ? { card: [...cards.values()] } : undefined;
}

export function useSyncUpdateCards(): (updates: readonly RecordEdit<'card'>[]) => void {
  return useStoreWriter(applyEdits);
}
