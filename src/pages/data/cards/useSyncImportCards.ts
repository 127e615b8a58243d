import { CardStatus } from '../../../model/enums/CardStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CardRecord } from '../../../model/records/CardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { createSection } from '../sections/sectionUpdates';
import { getChildren } from '../store/getChildren';
import { useStoreWriter } from '../store/useStoreWriter';
import { fitTitle } from '../updates/fitTitle';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { createCard } from './cardUpdates';

export interface ImportedCard {
  /** Must not be blank. */
  readonly title: string;
  readonly note?: string;
  /** "yyyy-MM-dd". */
  readonly dueDate?: string | null;
  readonly startDate?: string | null;
}

interface CardImport {
  boardId: string;
  /** Undefined if the board has no sections. One is created then. */
  sectionId: string | undefined;
  cards: readonly ImportedCard[];
}

const NEW_SECTION_NAME = 'import';

/** Adds the cards in their order at the end of the section. */
export function importCards(
  store: Pick<SyncStoreSnapshot, 'card' | 'sectionsCardIds'>,
  { boardId, sectionId, cards }: CardImport,
): SyncUpdates {
  const section = sectionId ? null : createSection({ sections: [], boardId, name: NEW_SECTION_NAME });
  const targetId = section?.id ?? sectionId ?? '';
  const existing = getChildren(store.sectionsCardIds, targetId, store.card);
  let last = Positioning2.getModelWithMaxPosition(
    existing.filter(({ status }) => status === CardStatus.ACTIVE),
  );
  const created = cards.map(({ dueDate = null, startDate = null, ...texts }): CardRecord => {
    const { title, note } = fitTitle(texts.title, texts.note);
    const card = createCard({
      cards: last ? [last] : [],
      sectionId: targetId,
      name: title,
      note,
      dueDate,
      startDate,
    });
    last = card;
    return card;
  });
  return { ...(section && { section: [section] }), card: created };
}

export function useSyncImportCards(): (request: CardImport) => void {
  return useStoreWriter(importCards);
}
