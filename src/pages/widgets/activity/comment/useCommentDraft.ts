import { isPlainObject } from 'es-toolkit';
import { useMemo } from 'react';
import { parseJson } from '../../../../base/parseJson';
import { COMMENT_DRAFTS_USS_KEY } from '../../../../model/config/storageKeys';
import type { CardRecord } from '../../../../model/records/CardRecord';
import type { UserSessionValues } from '../../../auth/UserSessionStorageContext';
import { useUserSessionStorage } from '../../../data/settings/useUserSessionStorageValue';
import { useSyncContext } from '../../../data/store/SyncContext';
import type { RichTextDraft } from '../../../kit/fields/richText/RichTextEditorRoot';

/** What a card keeps when it moves to another board, where it gets a new ID. */
type CardTraits = Pick<CardRecord, 'creationDate' | 'name'>;

interface StoredDraft extends Partial<CardTraits> {
  readonly content: string;
}

/** Returns the drafts by card ID. */
function readDrafts(storage: UserSessionValues): Record<string, StoredDraft> {
  const drafts = parseJson(storage.getString(COMMENT_DRAFTS_USS_KEY));
  if (!isPlainObject(drafts)) return {};
  // Earlier versions stored only the content.
  const entries = Object.entries(drafts as Record<string, StoredDraft | string>);
  return Object.fromEntries(
    entries.map(([id, draft]) => [id, typeof draft === 'string' ? { content: draft } : draft]),
  );
}

/** Returns the place that keeps the card's unsent comment while its comment field or the application is closed. */
export function useCommentDraft(cardId: string): RichTextDraft {
  const { userSessionStorage: storage } = useUserSessionStorage();
  const { read } = useSyncContext();
  return useMemo(() => {
    // The card may leave the store while the user writes.
    const card = read().card.get(cardId);
    /** Returns the ID under which the draft is stored: the card's own or the one that it had on another board. */
    const findKey = (drafts: Record<string, StoredDraft>) => {
      if (drafts[cardId] || !card?.creationDate) return cardId;
      const { card: cards } = read();
      const { creationDate, name } = card;
      const moved = Object.keys(drafts).filter(
        (id) => drafts[id]?.creationDate === creationDate && !cards.has(id),
      );
      const sameName = moved.find((id) => drafts[id]?.name === name);
      if (sameName !== undefined || moved.length !== 1) return sameName ?? cardId;
      // The card may have been renamed before it was moved. Cards that were pasted together have the same date.
      const isOnlyOne = ![...cards.values()].some(
        (other) => other.creationDate === creationDate && other.id !== cardId,
      );
      return (isOnlyOne && moved[0]) || cardId;
    };
    return {
      get content() {
        const drafts = readDrafts(storage);
        return drafts[findKey(drafts)]?.content ?? null;
      },
      set content(content) {
        const drafts = readDrafts(storage);
        const { [findKey(drafts)]: last, ...others } = drafts;
        if (content === (last?.content ?? null)) return;
        const { creationDate, name } = read().card.get(cardId) ?? card ?? {};
        const next = content === null ? others : { ...others, [cardId]: { content, creationDate, name } };
        storage.setString(COMMENT_DRAFTS_USS_KEY, JSON.stringify(next));
      },
    };
  }, [storage, read, cardId]);
}
