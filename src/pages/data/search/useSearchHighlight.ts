import { useEffect } from 'react';
import { useLatest } from '../../kit/hooks/useLatest';
import { useUserSearchCurrentSelectionForSelected } from './UserSearchContext';
import type { UserSearchCategory } from './UserSearchDocument';

/** Calls `highlight` once when this record is picked in the search, also if it mounts only afterwards. */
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
    removeSelectedSearch?.();
  }, [isSelected, latest, removeSelectedSearch]);
}
