/*
 * Feeds the current state of a checklist to an AI request and turns the names that come back to
 * `onAdd` into new checklist items. `useSuggestions` drives the flow through the two callbacks,
 * and whatever it returns is spread into the drawer for display. Both callbacks call `read()` when
 * they run and not during render, so a long-open drawer works with the store as it is at that
 * moment.
 */
import { CardCheckListStatus } from '../../../model/enums/CardCheckListStatus';
import { fetchSyncHttpAiChecklistItems } from '../../data/ai/aiRequests';
import { useAiRequest } from '../../data/ai/useAiRequest';
import { useSyncCreateChecklistItem } from '../../data/checklists/useSyncCreateChecklistItem';
import { getChildren } from '../../data/store/getChildren';
import { useSyncContext } from '../../data/store/SyncContext';
import { useUnmount } from '../../kit/hooks/useUnmount';
import { DrawerCommon } from '../ai/DrawerCommon';
import { useSuggestions } from '../ai/useSuggestions';

interface ChecklistSuggestionsDrawerProps {
  cardId: string;
  checklistId: string;
  spaceId: string;
  close: () => void;
}

/** Suggests items for a card's checklist. Its suggestions also end when its pane closes. */
export function ChecklistSuggestionsDrawer({
  cardId,
  checklistId,
  spaceId,
  close,
}: ChecklistSuggestionsDrawerProps) {
  const { read } = useSyncContext();
  const request = useAiRequest(fetchSyncHttpAiChecklistItems);
  const createItem = useSyncCreateChecklistItem();
  useUnmount(close);
  const suggestions = useSuggestions({
    load(rejected, signal) {
      const store = read();
      const items = getChildren(store.cardsChecklistItemIds, checklistId, store.checklistItem);
      // Rejected names are sent as if they existed: with items "Milk" and "Eggs" and a rejected
      // "Bread", the request lists all three. A card or checklist that is gone from the store
      // yields an empty name instead of an exception.
      const values = {
        spaceId,
        title: store.card.get(cardId)?.name ?? '',
        checklistName: store.cardChecklist.get(checklistId)?.name ?? '',
        existingItems: [...items.map(({ name }) => name), ...rejected],
      };
      return request(values, signal);
    },
    onAdd(items) {
      // Another member may have deleted the checklist meanwhile.
      if (read().cardChecklist.get(checklistId)?.status !== CardCheckListStatus.ACTIVE) return;
      for (const name of items) createItem({ checklistId, name });
    },
    close,
  });
  return <DrawerCommon {...suggestions} close={close} />;
}
