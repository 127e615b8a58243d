import type { SectionRecord } from '../../../model/records/SectionRecord';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { getInsertPositions } from '../updates/getInsertPositions';
import { useSyncUpdateSections } from './useSyncUpdateSections';

/**
 * Returns a stable function that moves a section to the place of another. It does nothing if either is no
 * longer among `sections`, which are the board's sections sorted by position.
 */
export function useSyncRepositionSection(sections: readonly SectionRecord[]) {
  const updateSections = useSyncUpdateSections();
  return useStableCallback((sectionId: string, targetId: string) => {
    const others = sections.filter(({ id }) => id !== sectionId);
    const index = sections.findIndex(({ id }) => id === targetId);
    if (sectionId === targetId || index === -1 || others.length === sections.length) return;
    updateSections(getInsertPositions(others, index, [sectionId]));
  });
}
