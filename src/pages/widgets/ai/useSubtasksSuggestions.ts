/*
 * Ties one task to the shared atom that holds the ID of the task whose suggestions are open. As
 * there is a single ID, opening them for one task closes them for another.
 */
import { useAtom, useAtomValue } from 'jotai';
import { suggestedTaskState } from '../../data/ai/openSuggestions';
import { abExperimentState } from '../../data/experiments/abExperimentState';
import { usePersonalAiConsent } from './useAiConsent';

/** Opens and closes the sub-task suggestions of a task. The task's pane shows them. */
export function useSubtasksSuggestions({ taskId }: { taskId: string }) {
  const [suggestedId, setSuggestedId] = useAtom(suggestedTaskState);
  const askForConsent = usePersonalAiConsent();
  return {
    isExperimentEnabled: useAtomValue(abExperimentState.AI_FEATURES).enabled === true,
    active: suggestedId === taskId,
    triggerSuggest: async () => {
      if (await askForConsent()) setSuggestedId(taskId);
    },
    // Clears the atom only if it still names this task, so a late call can't close another task's
    // suggestions.
    dismiss: () => setSuggestedId((current) => (current === taskId ? null : current)),
  };
}
