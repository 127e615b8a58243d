import { sumBy } from 'es-toolkit';
import { getSectionCards } from '../../../data/cards/getSectionCards';
import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useAnnounceResults } from '../../../kit/hooks/useDelayedAnnouncement';
import { useFilteredBoard } from '../useFilteredBoard';

/** Announces how many cards the board's filters leave. Mount it only while there is a filter. */
export function AnnouncedFilterResults({ boardId }: { boardId: string }) {
  const { read } = useSyncContext();
  const { readonlyFilterState } = useBoardFilter(boardId);
  const { sections, filter } = useFilteredBoard(boardId);
  const countCards = () => sumBy(sections, ({ id }) => getSectionCards(read(), id, filter).length);
  useAnnounceResults(countCards, readonlyFilterState);
  return null;
}
