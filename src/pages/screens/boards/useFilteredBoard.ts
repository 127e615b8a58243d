import { useMemo } from 'react';
import type { CardFilter } from '../../data/cards/getSectionCards';
import { createCardFilter } from '../../data/filters/createCardFilter';
import { useBoardFilter } from '../../data/filters/useBoardFilter';
import { useSyncSectionsByBoard } from '../../data/sections/useSyncSectionsByBoard';
import { useNow2 } from '../../kit/hooks/useNow2';

/** Returns what the board's filters leave of it. `filter` is undefined while no filter is set. */
export function useFilteredBoard(boardId: string) {
  const { readonlyFilterState: state } = useBoardFilter(boardId);
  const allSections = useSyncSectionsByBoard(boardId);
  // Due dates are filtered by whole days.
  const today = new Date(useNow2()).setHours(0, 0, 0, 0);

  const filter = useMemo((): CardFilter | undefined => {
    if (!state.meta.isFilterActive) return undefined;
    const predicate = createCardFilter(state, today);
    const context = { boardId };
    return (card) => predicate(card, context);
  }, [state, today, boardId]);
  const chosen = state.payload.sections;
  const sections = useMemo(
    () => (chosen.size === 0 ? allSections : allSections.filter(({ id }) => chosen.has(id))),
    [allSections, chosen],
  );
  return { filter, sections, allSections };
}
