import { useStore } from 'jotai';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import {
  isMultiselectionAtom,
  selectionAtom,
  toggleCardSelectionAtom,
} from '../../data/cardSelection/cardSelectionAtoms';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useRouterSelectTask } from '../../navigation/routes/navigationHooks';

/** `activity` is set by the card's unread indicator, which opens the card with its chat. */
export type SelectCard = (cardId: string, options?: { shiftKey?: boolean; activity?: boolean }) => void;

/** Returns the stable handler for a click on a card, which opens the card or changes the selection. */
export function useSelectCard(): SelectCard {
  const analytics = useAnalytics();
  const atoms = useStore();
  const selectTask = useRouterSelectTask();
  return useStableCallback((cardId, { shiftKey, activity = false } = {}) => {
    if (shiftKey || atoms.get(isMultiselectionAtom)) {
      const selection = atoms.get(selectionAtom);
      const isOnlySelected = selection.size === 1 && selection.has(cardId);
      atoms.set(isMultiselectionAtom, !(shiftKey && isOnlySelected));
      atoms.set(toggleCardSelectionAtom, cardId);
      return;
    }
    analytics?.track(activity ? 'card_activity_opened' : 'card_opened', {
      extra_str1: cardId,
      extra_str2: activity ? 'board_unread_indicator' : 'board',
    });
    selectTask(cardId, activity);
  });
}
