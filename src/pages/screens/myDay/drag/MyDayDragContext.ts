/*
 * Carries the state of the current drag from the provider to the list, the drop zones and the side
 * bar, together with refs to the two elements that can be dropped on. The item types share a type
 * field, which tells consumers how to read the rest.
 */
import { createContext, type RefObject, useContext } from 'react';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import type { MyDayShortcutName, ShownSuggestion } from '../../../data/myDay/myDaySuggestions';

export interface SuggestionItem {
  readonly type: 'suggestion';
  readonly model: ShownSuggestion;
  readonly suggestionPosition: number;
  readonly areSuggestionsFiltered: boolean;
}

export interface ShortcutItem {
  readonly type: 'shortcut';
  readonly name: MyDayShortcutName;
  readonly models: readonly ShownSuggestion[];
}

export type MyDayDragItem =
  { readonly type: 'myDayEntry'; readonly model: MyDayEntryRecord } | SuggestionItem | ShortcutItem;

export interface MyDayDrag {
  readonly item: MyDayDragItem;
  /** Where a drop would add or remove the item. */
  readonly area: 'day' | 'suggestions' | null;
  /** The entry whose place a dragged entry would take. */
  readonly overId: string | null;
}

/**
 * Drag is null while nothing is dragged, whereas the whole context is null only outside the
 * provider. The hook throws in the second case, so callers need to handle only the first.
 */
interface MyDayDragContextValue {
  readonly drag: MyDayDrag | null;
  readonly dayRef: RefObject<HTMLDivElement | null>;
  /** Empty while the side bar is closed. */
  readonly suggestionsRef: RefObject<HTMLElement | null>;
}

export const MyDayDragContext = createContext<MyDayDragContextValue | null>(null);

export function useMyDayDrag(): MyDayDragContextValue {
  const context = useContext(MyDayDragContext);
  if (!context) throw new Error('useMyDayDrag(): there is no MyDayRouteDnd above this component');
  return context;
}
