import { truncateText } from '../../../base/truncateText';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CardRecord } from '../../../model/records/CardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { getChildren } from '../store/getChildren';
import { getAfterPosition } from '../updates/getAfterPosition';
import { addReceivedCards } from './addReceivedCards';
import { fetchSyncHttpDuplicateCard } from './cardRequests';

const SUFFIX = ' #2';

async function duplicate(
  { authToken, read, update, pushEdits }: ServiceAccess,
  card: CardRecord,
  sectionId: string,
) {
  await pushEdits();
  const store = read();
  const sectionCards = getChildren(store.sectionsCardIds, sectionId, store.card);
  const position = getAfterPosition(sectionCards.sort(Positioning2.comparePositionProperty), card.id);
  const isSameBoard = store.section.get(card.sectionId)?.boardId === store.section.get(sectionId)?.boardId;
  const name = isSameBoard
    ? truncateText(card.name, CARD_TITLE_MAX_LENGTH - SUFFIX.length) + SUFFIX
    : card.name;
  const copy = await fetchSyncHttpDuplicateCard(authToken, card, sectionId, { position, name });
  update(addReceivedCards(read(), [copy]));
  return copy;
}

export type DuplicateCard = (card: CardRecord, targetSectionId: string) => Promise<unknown>;

/**
 * The copy goes right after the original, or to the top of another section. On the same board its name gets a
 * suffix.
 */
export function useSyncDuplicateCard() {
  return useServiceOperation(duplicate);
}
