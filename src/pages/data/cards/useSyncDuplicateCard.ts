import { useCallback, useRef } from 'react';
import { truncateText } from '../../../base/truncateText';
import { CARD_TITLE_MAX_LENGTH } from '../../../model/config/limits';
import type { CardRecord } from '../../../model/records/CardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { getChildren } from '../store/getChildren';
import { useSyncContext } from '../store/SyncContext';
import { compareSiblings } from '../updates/compareSiblings';
import { getAfterPosition } from '../updates/getAfterPosition';
import { addReceivedCards } from './addReceivedCards';
import { fetchSyncHttpDuplicateCard } from './cardRequests';

const SUFFIX = ' #2';

async function duplicate(
  { authToken, read, update, pushEdits }: ServiceAccess,
  card: CardRecord,
  sectionId: string,
  id: string,
) {
  await pushEdits();
  const store = read();
  const sectionCards = getChildren(store.sectionsCardIds, sectionId, store.card);
  const position = getAfterPosition(sectionCards.sort(compareSiblings), card.id);
  const isSameBoard = store.section.get(card.sectionId)?.boardId === store.section.get(sectionId)?.boardId;
  const name = isSameBoard
    ? truncateText(card.name, CARD_TITLE_MAX_LENGTH - SUFFIX.length) + SUFFIX
    : card.name;
  const copy = await fetchSyncHttpDuplicateCard(authToken, card, sectionId, { id, position, name });
  update(addReceivedCards(read(), [copy]));
  return copy;
}

/** `isAwaited` returns whether the user is still waiting for the copy, which a view may then scroll to. */
export type DuplicateCard = (
  card: CardRecord,
  targetSectionId: string,
  isAwaited: () => boolean,
) => Promise<unknown>;

/**
 * The copy goes right after the original, or to the top of another section. On the same board its name gets a
 * suffix.
 */
export function useSyncDuplicateCard() {
  const requestCopy = useServiceOperation(duplicate);
  const { read } = useSyncContext();
  const failedCopyIds = useRef(new Map<string, string>());
  return useCallback(
    async (card: CardRecord, sectionId: string) => {
      const target = `${card.id} ${sectionId}`;
      const failedId = failedCopyIds.current.get(target);
      failedCopyIds.current.delete(target);
      // If only the response was lost, trying again must not create a second copy, unless the first is shown by now.
      const id = failedId && !read().card.has(failedId) ? failedId : crypto.randomUUID();
      try {
        return await requestCopy(card, sectionId, id);
      } catch (error) {
        failedCopyIds.current.set(target, id);
        throw error;
      }
    },
    [requestCopy, read],
  );
}
