import { useAtomValue } from 'jotai';
import { useMemo } from 'react';
import type { TeamsTagRecord } from '../../../model/records/TeamsTagRecord';
import { tagSelectors } from './tagSelectors';

/** Returns the tags of each board, sorted by position. A board without tags has no entry. */
export function useSyncTagsByBoard(
  boardIds: readonly string[],
): ReadonlyMap<string, readonly TeamsTagRecord[]> {
  const { allMap } = useAtomValue(tagSelectors.groupedByBoardId);
  return useMemo(() => new Map([...allMap].filter(([id]) => boardIds.includes(id))), [allMap, boardIds]);
}
