import { useAtomValue, useSetAtom } from 'jotai';
import { suggestedChecklistState } from '../../data/ai/openSuggestions';
import { useSpaceAiConsent } from './useAiConsent';

/** Opens and closes the item suggestions for one of a card's checklists. The card's pane shows them. */
export function useChecklistSuggestions({ cardId }: { cardId: string }) {
  const setSuggested = useSetAtom(suggestedChecklistState);
  const askForConsent = useSpaceAiConsent();
  const activeChecklistId = useChecklistSuggestionsActiveId(cardId);
  return {
    active: activeChecklistId !== null,
    activeChecklistId,
    triggerSuggest: async (checklistId: string, spaceId: string) => {
      if (await askForConsent(spaceId, 'checklist')) setSuggested({ cardId, checklistId });
    },
    dismiss: () => setSuggested((current) => (current?.cardId === cardId ? null : current)),
  };
}

/** Returns the ID of the card's checklist whose suggestions are open. */
export function useChecklistSuggestionsActiveId(cardId: string): string | null {
  const suggested = useAtomValue(suggestedChecklistState);
  return suggested?.cardId === cardId ? suggested.checklistId : null;
}
