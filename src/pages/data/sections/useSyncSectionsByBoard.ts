import { useAtomValue } from 'jotai';
import type { SectionRecord } from '../../../model/records/SectionRecord';
import { sectionSelectors } from './sectionSelectors';

/** In their order. */
export function useSyncSectionsByBoard(boardId: string | null | undefined): readonly SectionRecord[] {
  return useAtomValue(sectionSelectors.byBoardId(boardId));
}
