import { useAtomValue } from 'jotai';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { sectionSelectors } from './sectionSelectors';

/** Returns the board's active sections, sorted by position. */
export function useSyncSectionsByBoard(boardId: string | null | undefined): readonly SectionRecord[] {
  return useAtomValue(sectionSelectors.byBoardId(boardId));
}
