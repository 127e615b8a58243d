import { atom, useAtomValue } from 'jotai';
import type { RichTextDraft } from '../../../kit/fields/richText/RichTextEditorRoot';

/** Computed, so that each page state has its own map. */
const draftsAtom = atom(() => new Map<string, RichTextDraft>());

/** Returns the place that keeps the card's unsent comment while its comment field is closed. */
export function useCommentDraft(cardId: string): RichTextDraft {
  const drafts = useAtomValue(draftsAtom);
  let draft = drafts.get(cardId);
  if (!draft) {
    draft = { content: null };
    drafts.set(cardId, draft);
  }
  return draft;
}
