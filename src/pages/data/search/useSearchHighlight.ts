import { useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import { useUserSearchCurrentSelectionForSelected } from './UserSearchContext';
import type { UserSearchCategory } from './UserSearchDocument';

/**
 * Milliseconds for which the selection outlasts the highlight. The record may already be on screen in the view
 * that the pick is leaving, and must be highlighted again in the next one.
 */
const REMOVAL_DELAY = 1000;

/** Calls `highlight` when this record is picked in the search, also if it mounts only afterwards. */
export function useSearchHighlight(
  searchCategory: UserSearchCategory,
  id: string,
  highlight: () => void,
): void {
  const { selectedSearch, removeSelectedSearch } = useUserSearchCurrentSelectionForSelected();
  const isSelected = selectedSearch?.searchCategory === searchCategory && selectedSearch.id === id;
  const latest = useLatest(highlight);
  useEffect(() => {
    if (!isSelected) return;
    latest.current();
    const timer = setTimeout(() => removeSelectedSearch?.(), REMOVAL_DELAY);
    return () => clearTimeout(timer);
  }, [isSelected, latest, removeSelectedSearch]);
}
