import { useAtomValue } from 'jotai';
import { useCallback } from 'react';
import { sectionSelectors } from './sectionSelectors';
import { useSyncCreateSection } from './useSyncCreateSection';

/**
 * Returns all active sections: `sections` by board ID and sorted by position, `syncSections` by section ID.
 */
export function useSyncSections() {
  const { allMap: sections, groupedMap: syncSections } = useAtomValue(sectionSelectors.groupedByBoardId);
  const create = useSyncCreateSection();
  const createSection = useCallback((boardId: string, name: string) => create({ boardId, name }), [create]);
  return { sections, syncSections, createSection };
}
