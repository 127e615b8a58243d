import { useStore } from 'jotai';
import { myDayEntriesByObjectIdAtom } from '../../../data/myDay/myDayEntriesAtom';
import { useMyDayEntryActions } from '../../../data/myDay/useMyDayEntryActions';
import { useAnnounceAdded } from '../../../kit/hooks/useAnnounceAdded';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { ShortcutItem, SuggestionItem } from '../drag/MyDayDragContext';

/** Returns a function that adds a suggestion, or all suggestions of a shortcut, to My Day. */
export function useAddSuggestions(): (item: SuggestionItem | ShortcutItem) => void {
  const announceAdded = useAnnounceAdded();
  const store = useStore();
  const { createMyDayEntry } = useMyDayEntryActions();
  return useStableCallback((item) => {
    const [models, origin] =
      item.type === 'shortcut'
        ? ([item.models, { source: 'suggestion_shortcut' }] as const)
        : ([
            [item.model],
            {
              source: 'suggestion',
              suggestionPosition: item.suggestionPosition,
              areSuggestionsFiltered: item.areSuggestionsFiltered,
            },
          ] as const);
    // Another device may have added one of them during a drag.
    const entries = store.get(myDayEntriesByObjectIdAtom);
    // Each new entry is inserted at the top.
    for (const { referencedObjectId, referencedObjectType, objectInfo } of models.toReversed()) {
      if (entries.has(referencedObjectId)) continue;
      createMyDayEntry({ referencedObjectId, referencedObjectType, objectInfo, ...origin });
    }
    announceAdded(item.type === 'shortcut' ? models.length : item.model.title);
  });
}
