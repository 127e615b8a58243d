import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useRouterSelectTask } from '../../navigation/routes/navigationHooks';

/** Returns the stable handler for a click on a card, which opens the card in the URL. */
export function useSelectCustomViewCard() {
  const selectTask = useRouterSelectTask();
  return useStableCallback((cardId: string, { activity = false }: { activity?: boolean } = {}) =>
    selectTask(cardId, activity),
  );
}
