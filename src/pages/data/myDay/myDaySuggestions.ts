import { atom } from 'jotai';
import { CardStatus } from '../../../model/enums/CardStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { cacheTaxonomy } from '../store/cacheTaxonomy';
import { myDayEntriesByObjectIdAtom } from './myDayEntriesAtom';
import type { MyDaySuggestion } from './myDayRequests';

export const MAX_SEARCH_RESULT_COUNT = 50;

export const MY_DAY_SHORTCUT_NAMES = ['from_yesterday', 'due_today'] as const;
export type MyDayShortcutName = (typeof MY_DAY_SHORTCUT_NAMES)[number];

export interface ShownSuggestion extends MyDaySuggestion {
  readonly title: string;
  /** The ID of a task's list or of a card's section. Empty for a card of an external service. */
  readonly parentId: string;
}

/**
 * Creates an atom of those suggestions that can be added: their task is open or their card is active, and it
 * is not in My Day yet. They keep their order, and only their own records are watched.
 */
export function createShownSuggestionsAtom(suggestions: readonly MyDaySuggestion[]) {
  return atom((get) => {
    function describe({ referencedObjectId: id, referencedObjectType: type, objectInfo }: MyDaySuggestion) {
      if (type === MyDayReferencedObjectType.EXTERNAL_CARD)
        return { title: objectInfo?.name ?? '', parentId: '' };
      if (type === MyDayReferencedObjectType.VELMO_TASK) {
        const task = get(cacheTaxonomy.task.byId(id));
        return task?.status === TaskStatus.UNCHECKED
          ? { title: task.title, parentId: task.categoryId }
          : null;
      }
      const card = get(cacheTaxonomy.card.byId(id));
      return card?.status === CardStatus.ACTIVE ? { title: card.name, parentId: card.sectionId } : null;
    }

    const entries = get(myDayEntriesByObjectIdAtom);
    const shown = new Map<string, ShownSuggestion>();
    for (const suggestion of suggestions) {
      const id = suggestion.referencedObjectId;
      const description = entries.has(id) || shown.has(id) ? null : describe(suggestion);
      if (description?.title) shown.set(id, { ...suggestion, ...description });
      if (shown.size === MAX_SEARCH_RESULT_COUNT) break;
    }
    return [...shown.values()];
  });
}
