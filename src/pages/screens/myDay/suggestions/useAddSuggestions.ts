import { useStore } from 'jotai';
import { useI18n } from '../../../../i18n/useI18n';
import { myDayEntriesByObjectIdAtom } from '../../../data/myDay/myDayEntriesAtom';
import { useMyDayEntryActions } from '../../../data/myDay/useMyDayEntryActions';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { announce } from '../../../kit/utils/announce';
import type { ShortcutItem, SuggestionItem } from '../drag/MyDayDragContext';

/** Returns a function that adds a suggestion, or all suggestions of a shortcut, to My Day. */
export function useAddSuggestions(): (item: SuggestionItem | ShortcutItem) => void {
  const { formatMessage, formatNumber } = useI18n();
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
    for (const { referencedObjectId, referencedObjectType, objectInfo } of models) {
      if (entries.has(referencedObjectId)) continue;
      createMyDayEntry({ referencedObjectId, referencedObjectType, objectInfo, ...origin });
    }
    const name = item.type === 'shortcut' ? formatNumber(models.length) : item.model.title;
    announce(formatMessage('_.announcements.added', { name }));
  });
}
