import { useCallback } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getChildren } from '../store/getChildren';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCards } from './cardUpdates';
import { getCardsInBoardOrder } from './getCardsInBoardOrder';

interface Request {
  readonly cardIds: Iterable<string>;
  readonly sectionId: string;
}

function moveToTop(store: SyncStoreSnapshot, { cardIds, sectionId }: Request): SyncUpdates | undefined {
  const sectionCards = getChildren(store.sectionsCardIds, sectionId, store.card);
  let position = Positioning2.getModelWithMinPosition(sectionCards)?.position;
  const updates: RecordEdit<'card'>[] = [];
  // Each card is placed above the previous one, so the last comes first.
  for (const { id } of getCardsInBoardOrder(store, cardIds).reverse()) {
    position = Positioning2.getNewFirst(position);
    updates.push({ id, key: 'sectionId', value: sectionId }, { id, key: 'position', value: position });
  }
  const { cards } = updateCards({ cards: store.card, updates, clientSyncCounter: store.clientSyncCounter });
  return cards.size > 0 ? { card: [...cards.values()] } : undefined;
}

/** Moves cards to the top of a section of their own board, where they stay in the order of the board. */
export function useSyncMoveCards(): (cardIds: Iterable<string>, sectionId: string) => void {
  const write = useStoreWriter(moveToTop);
  return useCallback((cardIds, sectionId) => write({ cardIds, sectionId }), [write]);
}
