import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { getTextEdits } from '../updates/getTextEdits';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCards } from './cardUpdates';

interface Request {
  readonly card: CardRecord;
  readonly updates: readonly RecordEdit<'card'>[];
}

function save(store: SyncStoreSnapshot, { card, updates }: Request): SyncUpdates | undefined {
  // After a sign-out the store is empty, and what is written to it would go to the next account.
  if (store.user.size === 0) return undefined;
  const cards = store.card.has(card.id) ? store.card : new Map([[card.id, card]]);
  const changed = updateCards({ cards, updates, clientSyncCounter: store.clientSyncCounter }).cards;
  return changed.size > 0 ? { card: [...changed.values()] } : undefined;
}

/**
 * Returns a function that saves the title or note of an open card. If the card has left the store because somebody
 * moved it to another board, the text is written to the last known copy, and the service applies it to the card
 * on the new board.
 */
export function useSyncSaveCardText(card: CardRecord) {
  const write = useStoreWriter(save);
  return (key: 'name' | 'note', value: string, outdatedTime?: number): void =>
    write({ card, updates: getTextEdits(card.id, key, value, outdatedTime) });
}
