import { sumBy } from 'es-toolkit';
import { useMemo } from 'react';
import { useSyncCardIdsBySection } from '../../../data/cards/useSyncCardIdsBySection';
import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useAnnounceResults } from '../../../kit/hooks/useDelayedAnnouncement';
import { useFilteredBoard } from '../useFilteredBoard';

/** Announces how many cards the board's filters leave. Mount it only while there is a filter. */
export function AnnouncedFilterResults({ boardId }: { boardId: string }) {
  const { readonlyFilterState } = useBoardFilter(boardId);
  const { sections, filter } = useFilteredBoard(boardId);
  const sectionIds = useMemo(() => sections.map(({ id }) => id), [sections]);
  const cardIds = useSyncCardIdsBySection(sectionIds, filter);
  useAnnounceResults(
    sumBy([...cardIds.values()], ({ length }) => length),
    readonlyFilterState,
  );
  return null;
}
