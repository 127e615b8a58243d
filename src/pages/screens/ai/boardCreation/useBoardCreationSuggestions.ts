import { LazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { openModal } from '../../../kit/modals/openModal';
import { useSpaceAiConsent } from '../../../widgets/ai/useAiConsent';

const dialogModule = new LazyModule(() => import('./BoardCreationModal'));

/** Returns a function that creates a board with AI, after asking for the workspace's consent. */
export function useBoardCreationSuggestions(): { start: (space: { readonly id: string }) => Promise<void> } {
  const askForConsent = useSpaceAiConsent();
  const start = useStableCallback(async ({ id: spaceId }: { readonly id: string }) => {
    if (!(await askForConsent(spaceId, 'board'))) return;
    const { BoardCreationModal } = await dialogModule.loadDialog();
    void openModal(BoardCreationModal, { spaceId });
  });
  return { start };
}
