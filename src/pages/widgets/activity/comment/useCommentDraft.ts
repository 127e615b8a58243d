import { isPlainObject } from 'es-toolkit';
import { useMemo } from 'react';
import { parseJson } from '../../../../base/parseJson';
import { COMMENT_DRAFTS_USS_KEY } from '../../../../model/config/storageKeys';
import type { UserSessionValues } from '../../../auth/UserSessionStorageContext';
import { useUserSessionStorage } from '../../../data/settings/useUserSessionStorageValue';
import type { RichTextDraft } from '../../../kit/fields/richText/RichTextEditorRoot';

/** One key for all cards, because the first read of each key blocks the page. */

function readDrafts(storage: UserSessionValues): Record<string, string> {
  const drafts = parseJson(storage.getString(COMMENT_DRAFTS_USS_KEY));
  return isPlainObject(drafts) ? drafts : {};
}

/** Returns the place that keeps the card's unsent comment while its comment field or the application is closed. */
export function useCommentDraft(cardId: string): RichTextDraft {
  const { userSessionStorage: storage } = useUserSessionStorage();
  return useMemo(
    () => ({
      get content() {
        return readDrafts(storage)[cardId] ?? null;
      },
      set content(content) {
        const { [cardId]: last = null, ...others } = readDrafts(storage);
        if (content === last) return;
        const drafts = content === null ? others : { ...others, [cardId]: content };
        storage.setString(COMMENT_DRAFTS_USS_KEY, JSON.stringify(drafts));
      },
    }),
    [storage, cardId],
  );
}
