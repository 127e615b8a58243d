import { useBoardFilter } from '../../../data/filters/useBoardFilter';
import { useSyncCreateSection } from '../../../data/sections/useSyncCreateSection';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';

/**
 * Returns a function that adds a section at the end of the board and returns its ID. A section filter doesn't hide
 * the new section.
 */
export function useAddSection(boardId: string): (name: string) => string {
  const createSection = useSyncCreateSection();
  const { values, onChange } = useBoardFilter(boardId);
  return useStableCallback((name: string) => {
    const { id } = createSection({ boardId, name });
    if (values.sections.length > 0) onChange({ type: 'sections', value: [...values.sections, id] });
    return id;
  });
}
