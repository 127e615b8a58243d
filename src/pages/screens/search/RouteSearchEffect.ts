/*
 * Turns the current search selection into a URL and navigates there. It is a component only to use
 * the hooks, and has no output of its own.
 */
import { useEffect } from 'react';
import { useLocation, useNavigate } from 'react-router';
import type { RecordsByKind } from '../../../model/store/SyncStoreEvents';
import {
  type ResolvedSearchSelection,
  useUserSearchCurrentSelection,
} from '../../data/search/UserSearchContext';
import { UserSearchCategory } from '../../data/search/UserSearchDocument';
import { useSyncContext } from '../../data/store/SyncContext';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import {
  appendSearchToUrl,
  getBoardUrl,
  getCardUrl,
  getCategoryUrl,
  getLabelUrl,
} from '../../navigation/routes/urls';

/** Navigates to the search result that the user has picked. */
export function RouteSearchEffect(): null {
  const selection = useUserSearchCurrentSelection();
  const { read } = useSyncContext();
  const { search } = useLocation();
  const navigate = useNavigate();
  // Stable, so a change of the location doesn't run the effect again and repeat the navigation;
  // the store is read at the moment of opening.
  const open = useStableCallback((picked: ResolvedSearchSelection) => {
    const url = getSelectionUrl(picked, read(), search);
    if (url) void navigate(url);
  });
  useEffect(() => {
    if (selection) open(selection);
  }, [selection, open]);
  return null;
}

function getSelectionUrl(
  selection: ResolvedSearchSelection,
  store: RecordsByKind,
  search: string,
): string | null {
  const { id, searchCategory, task, category, label, tag, card } = selection;
  // The order decides: a selection with a category opens that list, with the task if there is one,
  // before labels and boards are considered.
  if (category) return getCategoryUrl(search, category.id, { taskId: task?.id });
  if (label) return getLabelUrl(search, label.id);
  // A board is its own target, a tag names its board, and a card leads to it through its section.
  const boardId =
    searchCategory === UserSearchCategory.BOARD
      ? id
      : (tag ?? store.section.get(card?.sectionId ?? ''))?.boardId;
  // Null makes the caller stay on the current page.
  if (!boardId || !store.board.has(boardId)) return null;
  // A card's URL keeps the filters, but those of the current view would hide cards of the board.
  return card
    ? getCardUrl(appendSearchToUrl(search, ''), boardId, card.id, false, true)
    : getBoardUrl(search, boardId);
}
