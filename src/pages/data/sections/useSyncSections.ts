import { useAtomValue } from 'jotai';
import { useCallback } from 'react';
import { sectionSelectors } from './sectionSelectors';
import { useSyncCreateSection } from './useSyncCreateSection';

/** All sections, by board in their order and by id. */
export function useSyncSections() {
  const { allMap: sections, groupedMap: syncSections } = useAtomValue(sectionSelectors.groupedByBoardId);
  const create = useSyncCreateSection();
  const createSection = useCallback((boardId: string, name: string) => create({ boardId, name }), [create]);
  return { sections, syncSections, createSection };
}
