import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { getInsertPositions } from '../updates/getInsertPositions';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCards } from './cardUpdates';
import { type CardFilter, getSectionCards } from './getSectionCards';

export interface CardsMove {
  /** In the order that the cards should end up in. */
  readonly cardIds: readonly string[];
  readonly sectionId: string;
  /** The number of other cards above the moved ones, counting only those that pass `filter`. */
  readonly index: number;
  readonly filter?: CardFilter | undefined;
}

/** Skips cards that have been archived or deleted, and does nothing if that has happened to the section. */
export function repositionCards(
  store: SyncStoreSnapshot,
  { cardIds, sectionId, index, filter = () => true }: CardsMove,
): SyncUpdates | undefined {
  if (store.section.get(sectionId)?.status !== SectionStatus.ACTIVE) return undefined;
  const moved = new Set(cardIds.filter((id) => store.card.get(id)?.status === CardStatus.ACTIVE));
  const ids = [...moved];
  const cards = getSectionCards(store, sectionId);
  const others = cards.filter(({ id }) => !moved.has(id));
  const shownAbove = others.filter(filter).slice(0, Math.max(0, index));
  const shown = cards.filter(filter);
  if (ids.every((id, offset) => shown[shownAbove.length + offset]?.id === id)) return undefined;

  const previous = shownAbove.at(-1);
  const updates = [
    ...getInsertPositions(others, previous ? others.indexOf(previous) + 1 : 0, ids),
    ...ids.map((id) => ({ id, key: 'sectionId', value: sectionId }) as const),
  ];
  const { clientSyncCounter } = store;
  return { card: [...updateCards({ cards: store.card, updates, clientSyncCounter }).cards.values()] };
}

export function useSyncRepositionCards(): (move: CardsMove) => void {
  return useStoreWriter(repositionCards);
}
