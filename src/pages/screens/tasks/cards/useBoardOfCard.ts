import { useAtomValue } from 'jotai';
import { useCallback } from 'react';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { CardRecord } from '../../../../model/records/CardRecord';
import { sectionSelectors } from '../../../data/sections/sectionSelectors';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';

/** Returns a function that finds a card's board. It changes whenever a section or a board does. */
export function useBoardOfCard(): (card: CardRecord) => BoardRecord | undefined {
  const { groupedMap: sections } = useAtomValue(sectionSelectors.groupedByBoardId);
  const boards = useSyncQueryAll('board');
  return useCallback(
    ({ sectionId }) => boards.get(sections.get(sectionId)?.boardId ?? ''),
    [sections, boards],
  );
}
