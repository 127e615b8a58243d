import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncCreateSection } from '../../../data/sections/useSyncCreateSection';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/** Returns a function that adds a section at the end of the board, and keeps a section filter from hiding it. */
export function useAddSection(boardId: string): (name: string) => void {
  const createSection = useSyncCreateSection();
  const { values, onChange } = useBoardFilter(boardId);
  return useStableCallback((name: string) => {
    const { id } = createSection({ boardId, name });
    if (values.sections.length > 0) onChange({ type: 'sections', value: [...values.sections, id] });
  });
}
