import { useMemo } from 'react';
import { CardStatus } from '../../../model/enums/CardStatus';
import { CardRecord } from '../../../model/records/CardRecord';
import type { AuthToken } from '../rest/makeRequest';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { useServiceRequest } from '../rest/useServiceRequest';
import {
  type ArchivedCardContent,
  type ArchiveRange,
  fetchSyncHttpBoardArchiveCards,
  fetchSyncHttpBoardArchiveSections,
  fetchSyncHttpDeleteArchiveCard,
  fetchSyncHttpRestoreArchiveCard,
  fetchSyncHttpRestoreArchiveSection,
} from './archiveRequests';

export interface ArchivedCardItem {
  readonly id: string;
  readonly creationDate: number;
  readonly card: CardRecord;
  readonly content: ArchivedCardContent;
}

async function fetchCards(authToken: AuthToken, boardId: string, range: ArchiveRange, signal: AbortSignal) {
  const page = await fetchSyncHttpBoardArchiveCards(authToken, boardId, range, signal);
  const data = page.data.map((item): ArchivedCardItem => {
    const { cardChecklist, checklistItem, cardAttachment, customFieldValue, ...values } = item;
    const card = CardRecord.create(values);
    const content = { cardChecklist, checklistItem, cardAttachment, customFieldValue };
    return { id: card.id, creationDate: card.creationDate, card, content };
  });
  return { ...page, data };
}

async function restoreCard({ authToken, read, update }: ServiceAccess, cardId: string): Promise<void> {
  const card = await fetchSyncHttpRestoreArchiveCard(authToken, cardId);
  // A sync may have delivered the card, and the user may have edited it, before the response arrived.
  if (read().card.get(cardId)?.status === CardStatus.ACTIVE) return;
  update({ card: [CardRecord.create({ ...card, dirty: 1 })] });
}

/** Returns the requests for a board's archived cards. A restored card is added to the store at once. */
export function useArchivedCardsApi() {
  const fetch = useServiceRequest(fetchCards);
  const restore = useServiceOperation(restoreCard);
  const remove = useServiceRequest(fetchSyncHttpDeleteArchiveCard);
  return useMemo(() => ({ kind: 'card' as const, fetch, restore, remove }), [fetch, restore, remove]);
}

/** Returns the requests for a board's archived sections. A restored section arrives with the next sync. */
export function useArchivedSectionsApi() {
  const fetch = useServiceRequest(fetchSyncHttpBoardArchiveSections);
  const restore = useServiceRequest(fetchSyncHttpRestoreArchiveSection);
  return useMemo(() => ({ kind: 'section' as const, fetch, restore }), [fetch, restore]);
}
